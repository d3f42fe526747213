import { Fragment, type ReactNode } from 'react'

const PHRASE = /.+?(?:(?:[，。：；！？]|,(?!\d))+[）」》]?| ·(?= )|(?=\n)|$)/gs

/** Short Chinese text whose lines end where it says, or between phrases. Only a phrase longer than a line is broken itself. */
export const Phrases = ({ children }: { children: ReactNode }) =>
  typeof children === 'string'
    ? children.match(PHRASE)?.map((phrase, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a phrase may come twice
        <Fragment key={index}>
          {phrase.startsWith('\n') ? <br /> : phrase.startsWith(' ') && ' '}
          <span className="inline-block">{phrase.trimStart()}</span>
        </Fragment>
      ))
    : children
