/** Of the lines on the dark ground of a cast. */
export const CAST_LINE = '#e8e2d4'
export const CAST_MOVE = '#d9694f'
