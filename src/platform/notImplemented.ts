/**
 * Throws at every call, naming `operation` in the message; `never` tells the type checker that
 * nothing follows.
 */
export function notImplemented(operation: string): never {
  throw new Error(`[tavik-user-ui adapter] ${operation} 未实装（LIA-004 骨架，后续 task 落地）`)
}
