import { failureWords } from '@/api/failures/failureWords.ts'
import { contactLabelErrorMessage, profileBirthErrorMessage } from '@/shared/birth/subjectErrors.ts'

const SAVE_FAILED_TEXT = '保存失败，请稍后再试'

/** Why a person couldn't be saved. Away from the form, a broken line or a busy server wouldn't tell what has failed. */
export const saveFailureWords = (error: unknown, isFormOpen: boolean) =>
  profileBirthErrorMessage(error) ??
  contactLabelErrorMessage(error) ??
  (isFormOpen ? failureWords(error, SAVE_FAILED_TEXT) : SAVE_FAILED_TEXT)
