export interface GuanxiangStepProps {
  /** The step is done, and this came out of it. Who drives the screens says what follows. */
  onNext: (result: object) => unknown
}
