/** How many days the master looks through for a good one. */
export const ZESHI_WINDOWS = [14, 30, 60] as const
export type ZeshiWindowDays = (typeof ZESHI_WINDOWS)[number]

/** The user's own words for what the day is for, in code points. */
export const EVENT_TEXT_MAX_LENGTH = 30
