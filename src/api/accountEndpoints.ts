import type { AuthResponse } from '@/shared/AuthSession.ts'
import type { ApiCalls } from './apiCalls.ts'
import { given } from './requestParts.ts'

export interface ChannelConfig {
  supportedPhoneRegions: {
    regionCode: string
    /** Begins with "+". */
    callingCode: string
  }[]
  popularRegions: string[]
  defaultRegion: string
  /** Credits a new account starts with, as digits. */
  signupGrantCredits: { withReferrer: string; withoutReferrer: string }
}

export interface OtpRequest {
  /** National number, without the calling code. */
  phone: string
  region: string
  inviteCode?: string
  shareToken?: string
  referralOptOut?: boolean
  clientPlatform?: string
}

export interface OtpLogin {
  phone: string
  region: string
  otp: string
  wxLoginCode?: string
  clientPlatform?: string
  password?: string
}

export interface WechatLogin {
  code: string
  inviteCode?: string
  shareToken?: string
  giftToken?: string
  referralOptOut?: boolean
  forcePhoneProof?: boolean
}

/** The answer to a WeChat login that still has to be bound to a phone number. */
export interface PhoneNeeded {
  status: 'need_phone'
  loginTicket: string
}

export interface AccountDeletion {
  /** "blocked": an earlier request did not complete. */
  status?: string
  blockers?: { message: string }[]
  executeAt?: string
}

/** Signing in, the password, and closing the account. */
export function accountEndpoints({ get, post, publicPost, remove }: ApiCalls) {
  return {
    health: () => get<{ env?: string }>('/health'),
    getChannelPublicConfig: () => get<ChannelConfig>('/v1/channel/config'),

    // Signing in is public: a wrong password must not count as a refused session of whoever is signed in.
    sendOtp: ({ phone, region, inviteCode, shareToken, referralOptOut, clientPlatform }: OtpRequest) =>
      publicPost<{ resendAfter?: number; devCode?: string }>('/v1/channel/h5/otp/send', {
        phone,
        region,
        ...given({ inviteCode, shareToken, referralOptOut, clientPlatform }),
      }),
    verifyOtp: ({ phone, region, otp, wxLoginCode, clientPlatform, password }: OtpLogin) =>
      publicPost<AuthResponse>(`/v1/channel/${wxLoginCode ? 'weapp' : 'h5'}/otp/verify`, {
        phone,
        region,
        otp,
        ...given(wxLoginCode ? { wxLoginCode } : { clientPlatform }),
        ...given({ password }),
      }),
    passwordLogin: ({ phone, region, password }: { phone: string; region: string; password: string }) =>
      publicPost<AuthResponse>('/v1/channel/h5/password/verify', { phone, region, password }),
    wechatLogin: ({ code, ...optional }: WechatLogin) => {
      const { inviteCode, shareToken, giftToken, referralOptOut, forcePhoneProof } = optional
      return publicPost<AuthResponse | PhoneNeeded>('/v1/channel/wechat/login', {
        code,
        ...given({ inviteCode, shareToken, giftToken, referralOptOut, forcePhoneProof }),
      })
    },
    wechatBindPhone: ({ loginTicket, phoneCode }: { loginTicket: string; phoneCode: string }) =>
      publicPost<AuthResponse>('/v1/channel/wechat/phone', { loginTicket, phoneCode }),

    getPasswordStatus: () => get<{ hasPassword: boolean }>('/v1/me/password'),
    setPassword: ({ newPassword, currentPassword }: { newPassword: string; currentPassword?: string }) =>
      post<unknown>('/v1/me/password', { newPassword, ...given({ currentPassword }) }),

    getAccountDeletionStatus: () => get<AccountDeletion>('/v1/me/account/deletion'),
    requestAccountDeletionOtp: () => post<unknown>('/v1/me/account/deletion/otp'),
    /** `code` is the one from the text message. */
    requestAccountDeletion: (code: string) => post<AccountDeletion>('/v1/me/account/deletion', { code }),
    cancelAccountDeletion: () => remove<unknown>('/v1/me/account/deletion'),
  }
}
