/** Everything that is fixed when the app is built. */
export interface BuildSettings {
  target: 'android_app'
  channel: 'dev' | 'stage' | 'prod'
  /** Release builds leave out the developers' page, the stand-in of the phone shell and local test hosts. */
  isRelease: boolean
  appVersion: string
  /** Tells the server which payments this client understands. */
  clientPaymentVersion: string
  /** Short hexadecimal id of this build, appended to asset addresses. */
  releaseId: string

  /** Origin of the REST API, without "/api". */
  apiOrigin: string
  /** Origin under which people open shared links. */
  publicWebOrigin: string
  /** Origin of fonts, update manifests and bundles. */
  staticHost: string
  /** Takes the place of the asset origin where pictures and sounds live elsewhere; usually empty. */
  assetOriginOverride: string
  /** SPKI public key, base64, that signs web bundles. */
  otaPublicKey: string
  /** Place of these pages among the published ones: only later ones replace them. 0 where nobody counts. */
  releaseSequence: number

  defaultInviteCode: string
  defaultShareCover: string

  /** Rows and links whose value is empty are hidden or shown as not available yet. */
  supportEmail: string
  companyName: string
  companyAddress: string
  registrationRecord: string
  /** Where the authority shows that record. */
  registrationUrl: string
  androidPackageUrl: string
  /** Where the shop's charms are sold. */
  amuletStore: StoreProduct
  plaqueStore: StoreProduct
}

interface StoreProduct {
  /** Its page in the WeChat store. */
  h5Url: string
  storeAppId: string
  storeProductId: string
}
