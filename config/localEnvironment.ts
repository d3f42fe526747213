/** Values for development and tests, where the sample backend at `origin` stands for every server. */
export function localEnvironment(origin: string): Record<string, string> {
  return {
    TAVIK_API_ORIGIN: origin,
    TAVIK_WEB_ORIGIN: origin,
    TAVIK_STATIC_HOST: origin,
    TAVIK_ASSET_ORIGIN: origin,
    TAVIK_DEFAULT_INVITE_CODE: 'TAVIK1',
    TAVIK_SUPPORT_EMAIL: 'support@tavik.example',
    TAVIK_COMPANY_NAME: '塔维明途（示例）科技有限公司',
    TAVIK_COMPANY_ADDRESS: '示例省示例市示例路 1 号',
    TAVIK_REGISTRATION_RECORD: '示例备00000000号',
    TAVIK_REGISTRATION_URL: `${origin}/registration`,
    TAVIK_AMULET_STORE_URL: `${origin}/store/fu`,
  }
}
