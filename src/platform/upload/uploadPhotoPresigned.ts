import { exchange, httpRefusal, isSuccess } from '../http/exchange.ts'

interface PresignedPhoto {
  /** The address alone grants the upload: no token goes with it. */
  uploadUrl: string
  /** A local address such as an object URL. */
  uri: string
  contentType: string
}

const TIMEOUT_MS = 120_000

export const uploadPhotoPresigned = {
  async put({ uploadUrl, uri, contentType }: PresignedPhoto) {
    const picture = await fetch(uri)
    if (!isSuccess(picture.status)) throw httpRefusal(picture.status)
    const headers = { 'Content-Type': contentType }
    const request = { method: 'PUT', headers, body: await picture.blob() }
    const { status } = await exchange(uploadUrl, request, { timeoutMs: TIMEOUT_MS })
    return status
  },
}
