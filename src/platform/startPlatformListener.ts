/** Follows events of the surrounding platform while the app is open. Browser and web view have none of their own. */
export function startPlatformListener() {
  return { stop() {} }
}
