/** Lets something come forward when it is its turn. */
export const startAfter = (seconds: number) => ({ animationDelay: `${Number(seconds.toFixed(2))}s` })
