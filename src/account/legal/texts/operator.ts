/*
 * Builds the operator's name, contact lines and dates as finished text, mostly from the settings.
 */
import { settings } from '@config/settings.ts'

/** Who answers for the service. */
export const OPERATOR_NAME = settings.companyName || '塔维明途的运营者'

/**
 * A blank setting makes its entry falsy, so the filter drops that line together with its label.
 */
export const OPERATOR_CONTACT = [
  `运营者：${OPERATOR_NAME}`,
  settings.companyAddress && `地址：${settings.companyAddress}`,
  settings.supportEmail && `客服邮箱：${settings.supportEmail}`,
  '应用内入口：设置 — 联系我们',
]
  .filter(Boolean)
  .join('\n')

export const LEGAL_DATES = `生效日期：2027年1月1日
最近更新：2027年1月1日`
