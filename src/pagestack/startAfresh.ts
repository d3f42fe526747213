/** A new release takes the old files away. Only a fresh start finds the new ones. */
export const startAfresh = () => location.reload()
