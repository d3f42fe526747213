/*
 * Names the tool that opens the photo page and reads its arguments leniently: each field is
 * checked by itself, so a bad one is left out without losing the other.
 */
import type { GuanxiangBranch } from '../reports/reportTypes.ts'
import { asPlainObject } from '../values.ts'

/** With this tool the server asks the client to open the photo page. */
export const GUANXIANG_LAUNCH_TOOL = 'guanxiang.launch'
export const GUANXIANG_SUBJECT_REF_MAX = 80

export const GUANXIANG_PHOTO_REJECTED_TEXT =
  '这张照片不太适合用来观相，请确认上传的是本人清晰的面部或手掌照片。'

export interface GuanxiangLaunch {
  branch?: GuanxiangBranch
  subjectRef?: string
}

export function isGuanxiangLaunchKey(toolName: unknown): boolean {
  return toolName === GUANXIANG_LAUNCH_TOOL
}

export function parseGuanxiangLaunchPayload(toolArguments: unknown): GuanxiangLaunch {
  const { branch, subjectRef } = asPlainObject(toolArguments) ?? {}
  const subject = typeof subjectRef === 'string' ? subjectRef.trim() : ''
  // Spreading false or an empty string adds no property, so a rejected field is absent rather than
  // undefined.
  return {
    ...((branch === 'face' || branch === 'palm') && { branch }),
    ...(subject && subject.length <= GUANXIANG_SUBJECT_REF_MAX && { subjectRef: subject }),
  }
}
