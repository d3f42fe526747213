import { startAfter } from '../../kit/startAfter.ts'

/** What is done in this phase. */
export const ZeshiPhaseHeading = ({ serial, title }: { serial: string; title: string }) => (
  <div className="mb-36 text-center">
    <p
      className="zs-rise font-body text-12 text-[rgba(214,178,120,.8)] tracking-[0.24em]"
      style={startAfter(0.05)}
    >
      {serial}
    </p>
    <h1 className="zs-rise mt-12 font-brush text-28 text-ink leading-[1.4]" style={startAfter(0.12)}>
      {title}
    </h1>
  </div>
)

/** The rule that holds here. */
export const ZeshiPhaseRule = ({ after, children }: { after: number; children: string }) => (
  <p
    className="zs-rise mt-32 text-center font-body text-13 text-ink-soft tracking-[0.08em]"
    style={startAfter(after)}
  >
    {children}
  </p>
)
