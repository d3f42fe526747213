/** Only an app from Apple's store has purchases to bring back, and this build isn't one. */
export const restorePurchases = async (): Promise<'ok' | 'fail'> => 'fail'
