export type AlbumPermissionResult = 'granted' | 'just-granted' | 'denied'

export interface AlbumPermission {
  /** After "just-granted" the user taps again; after "denied" nothing can be saved. */
  ensure(): Promise<AlbumPermissionResult>
}

/** The browser saves pictures without asking. */
export const albumPermission: AlbumPermission = {
  ensure: async () => 'granted',
}
