/** For a promise's `catch`: the console says what it was, and the failure travels on. */
export const warnOfFailure =
  (message: string) =>
  (error: unknown): never => {
    console.warn(message, error)
    throw error
  }
