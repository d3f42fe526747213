import { Fragment, type ReactNode } from 'react'

const PHRASE = /.+?(?:(?:[，。：；！？]|,(?!\d))+[）」》]?| ·(?= )|$)/gs

/** Short Chinese text whose lines end between phrases. Only a phrase longer than a line is broken itself. */
export const Phrases = ({ children }: { children: ReactNode }) =>
  typeof children === 'string'
    ? children.match(PHRASE)?.map((phrase, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a phrase may come twice
        <Fragment key={index}>
          {phrase.startsWith(' ') && ' '}
          <span className="inline-block">{phrase.trimStart()}</span>
        </Fragment>
      ))
    : children
