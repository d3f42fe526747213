import { CLIENT_ID_ALPHABET } from '../clientId.ts'
import { sha256 } from '../sha256.ts'

const ID_LENGTH = 26

/** The artifact id that the server derives for a birth report; some cards know the report's own id only. */
export const mingshuArtifactId = (reportId: string) => deriveArtifactId('mingshu-report', reportId)

function deriveArtifactId(namespace: string, key: string): string {
  const bits = Array.from(sha256(`${namespace.length}:${namespace}:${key}`), byte =>
    byte.toString(2).padStart(8, '0'),
  ).join('')
  return Array.from({ length: ID_LENGTH }, (_, i) =>
    CLIENT_ID_ALPHABET.charAt(Number.parseInt(bits.slice(5 * i, 5 * i + 5), 2)),
  ).join('')
}
