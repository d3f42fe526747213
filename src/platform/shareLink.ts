interface SharedLink {
  title: string
  url: string
}

/** Opens the phone's own sheet for sharing. False where there is none. */
export async function shareLink(link: SharedLink): Promise<boolean> {
  // Browsers have it on pages that were loaded securely, web views mostly not.
  if (!navigator.share) return false
  try {
    await navigator.share(link)
  } catch {
    // The user closed it.
  }
  return true
}
