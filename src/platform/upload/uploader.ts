import { HttpError } from '@/shared/HttpError.ts'
import { exchange, failureText } from '../http/exchange.ts'
import type { HttpResponse } from '../http/httpClient.ts'
import { withSessionRefresh } from '../http/sessionRefresh.ts'

export interface UploadRequest {
  /** Absolute. */
  url: string
  /** The file to send, as a local address such as an object URL. */
  uri: string
  /** Name of the form's file part. */
  fieldName?: string
  name?: string
  /** Taken from the API configuration in the same tick as the call, so that it belongs to this login. */
  headers?: Readonly<Record<string, string>>
  formData?: Readonly<Record<string, string>>
  timeoutMs?: number
  /** For callers that know it; the form carries the type of the file itself. */
  mimeType?: string
}

export interface Uploader {
  upload(request: UploadRequest): Promise<HttpResponse>
}

/** Sends files as forms. Its failures reach the caller only, who shows them beside the file. */
export const uploader: Uploader = {
  upload: request => withSessionRefresh({ ...request, quiet: true }, uploadOnce),
}

async function uploadOnce({ url, headers, timeoutMs, ...file }: UploadRequest): Promise<HttpResponse> {
  try {
    const body = await fileForm(file)
    const answer = await exchange(url, { method: 'POST', headers, body }, { timeoutMs })
    return { ...answer, data: answer.data ?? null }
  } catch (failure) {
    if (failure instanceof HttpError) throw failure
    const text = failureText(failure)
    throw new HttpError(/timeout/i.test(text) ? 'timeout' : 'network', text, { cause: failure })
  }
}

async function fileForm({ uri, fieldName = 'file', name, formData = {} }: Omit<UploadRequest, 'url'>) {
  const form = new FormData()
  for (const [key, value] of Object.entries(formData)) form.append(key, value)
  form.append(fieldName, await (await fetch(uri)).blob(), name)
  return form
}
