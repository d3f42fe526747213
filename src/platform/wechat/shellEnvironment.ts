import { type AppPayAvailability, publishedAppPayAvailability } from './appPayAvailability.ts'

export interface ShellEnvironmentRecord {
  /** "h5": web pages; a mini-program reports "weapp". */
  frameworkEnv: 'h5' | 'weapp'
  shell: boolean
  platform: 'android' | 'ios'
  shellAppPayAvailable: boolean
  shellAppPayUnavailableReason?: Extract<AppPayAvailability, { available: false }>['reasonCode']
  /** Purchases in Apple's store. */
  shellIapAvailable: boolean
}

/** What this build runs in, and how one can pay there at this moment. */
export function shellEnvironment(): ShellEnvironmentRecord {
  const appPay = publishedAppPayAvailability()
  return {
    frameworkEnv: 'h5',
    shell: true,
    platform: 'android',
    shellAppPayAvailable: appPay.available,
    ...(!appPay.available && { shellAppPayUnavailableReason: appPay.reasonCode }),
    shellIapAvailable: false,
  }
}

export const isIosShell = ({ shell, platform }: ShellEnvironmentRecord) => shell && platform === 'ios'

export const iosShellIapUnavailable = (environment: ShellEnvironmentRecord) =>
  isIosShell(environment) && !environment.shellIapAvailable

export const shellAppPayUnavailable = ({ shell, shellAppPayAvailable }: ShellEnvironmentRecord) =>
  shell && !shellAppPayAvailable

/** Payments then go on in the WeChat mini-program. */
export const shellAppIdMissing = ({
  shell,
  platform,
  shellAppPayUnavailableReason,
}: ShellEnvironmentRecord) =>
  shell && platform === 'android' && shellAppPayUnavailableReason === 'app_id_missing'
