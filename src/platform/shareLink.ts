interface SharedLink {
  title: string
  url: string
}

/** Opens the phone's own sheet for sharing. False where none came up. */
export async function shareLink(link: SharedLink): Promise<boolean> {
  // Browsers have it on pages that were loaded securely, web views mostly not.
  if (!navigator.share) return false
  try {
    await navigator.share(link)
    return true
  } catch (failure) {
    // The user has seen it, and closed it.
    return failure instanceof Error && failure.name === 'AbortError'
  }
}
