import { ZeshiReport } from '@/reports/zeshi/ZeshiReport.tsx'
import { readZeshiResult } from '@/reports/zeshi/ZeshiReportData.ts'
import { textOf } from '@/shared/looseFields.ts'
import { asPlainObject } from '@/shared/values.ts'
import type { DrawBody } from './DrawBody.ts'

const drawDays: DrawBody = ({ body }) => {
  const fields = asPlainObject(body)
  const rz = readZeshiResult(fields?.rz)
  return rz && <ZeshiReport rz={rz} narrative={textOf(fields?.narrative)} />
}

export default drawDays
