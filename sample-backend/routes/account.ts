/*
 * Signs users in by code or password, renews their sessions, and lets a signed-in account change
 * its password or ask for its deletion. Sending a code also notes on the account whether the user
 * was invited, and `signIn` reads that note at the first sign-in to settle the credits. Both ways
 * of signing in end in `signIn`; a refresh goes to `sessionOf` directly and so leaves a planned
 * deletion and the new-user mark alone.
 */
import { localEnvironment } from '@config/localEnvironment.ts'
import { type Context, Hono } from 'hono'
import type { AuthResponse } from '@/shared/AuthSession.ts'
import { textOf } from '@/shared/looseFields.ts'
import { addCredits } from '../commerce/Wallet.ts'
import type { Account } from '../core/Account.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { readBody, requiredText } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { daysAgo } from '../core/sampleTime.ts'

const DEV_CODE = '123456'
const DELETION_WAIT_DAYS = 15
const CODE_TRIES = 5
/** The app sends it where nobody has invited the user. */
const CODE_WITHOUT_REFERRER = localEnvironment('').TAVIK_DEFAULT_INVITE_CODE

/**
 * A CN number has eleven digits and starts with 13 to 19, so one that starts with 12 fails. Other
 * regions, a missing one included, need just 5 to 14 digits.
 */
const hasPhoneForm = (phone: string, region: string) =>
  region === 'CN' ? /^1[3-9]\d{9}$/.test(phone) : /^\d{5,14}$/.test(phone)

export const signInRoutes = new Hono<BackendEnv>()
  .get('/config', c =>
    c.json<Answer<'getChannelPublicConfig'>>({
      supportedPhoneRegions: [{ regionCode: 'CN', callingCode: '+86' }],
      popularRegions: ['CN'],
      defaultRegion: 'CN',
      signupGrantCredits: { withReferrer: '30000', withoutReferrer: '10000' },
    }),
  )
  .post('/h5/otp/send', async c => {
    const body = await readBody(c)
    const phone = requiredText(body, 'phone')
    // The switches are looked up by phone because the account is opened further down, after the
    // checks that can refuse the number.
    const trouble = c.get('world').switchesOf(phone).value('otp')
    if (!hasPhoneForm(phone, textOf(body.region)))
      throw refusal(400, 'CHANNEL_INVALID_PHONE', '手机号格式不正确')
    if (trouble === 'smsDown') throw refusal(502, 'CHANNEL_SMS_FAILED', '短信发送失败，请稍后再试')
    if (trouble === 'cooldown') throw refusal(429, 'CHANNEL_OTP_COOLDOWN', '验证码发送太频繁，请稍后再试')

    const account = c.get('world').open(phone)
    const code = textOf(body.inviteCode)
    if (code && code === account.inviteCode)
      throw refusal(400, 'CHANNEL_SELF_REFERRAL', '不能使用自己的邀请码')
    // The default code doesn't count as an invitation, but a share token does, even without a
    // code. Opting out overrides both. Each send that gets this far sets the mark anew, so the
    // last one before the first sign-in decides.
    const hasReferrer = (code && code !== CODE_WITHOUT_REFERRER) || textOf(body.shareToken) !== ''
    account.isInvited = hasReferrer && body.referralOptOut !== true
    return c.json<Answer<'sendOtp'>>({ resendAfter: 60, devCode: DEV_CODE })
  })
  .post('/h5/otp/verify', async c => {
    const body = await readBody(c)
    const phone = requiredText(body, 'phone')
    const account = c.get('world').open(phone)
    // The code has to be checked before the password is stored: a wrong code throws here and
    // leaves the old password in force.
    checkCode(account, textOf(body.otp))
    const password = textOf(body.password)
    if (password) account.password = acceptablePassword(password)
    return c.json(signIn(c, account))
  })
  .post('/h5/password/verify', async c => {
    const body = await readBody(c)
    const account = c.get('world').open(requiredText(body, 'phone'))
    // An account without a password gets the same code and message as a wrong password; only
    // `attemptHint` differs and points the user to the code instead.
    if (!account.password)
      throw refusal(401, 'CHANNEL_PASSWORD_INVALID', '手机号或密码不正确', {
        vars: { attemptHint: 'use_otp' },
      })
    if (account.password !== body.password)
      throw refusal(401, 'CHANNEL_PASSWORD_INVALID', '手机号或密码不正确', { vars: { attemptHint: 'retry' } })
    return c.json(signIn(c, account))
  })
  .post('/session/refresh', async c => {
    const world = c.get('world')
    const phone = world.sessions.useRefresh(requiredText(await readBody(c), 'refreshToken'))
    if (!phone || world.switchesOf(phone).isOn('refreshRejected'))
      throw refusal(401, 'SESSION_REFRESH_REJECTED', '登录状态已失效，请重新登录')
    return c.json({ session: sessionOf(c, world.open(phone)) })
  })

export const accountRoutes = new Hono<BackendEnv>()
  .get('/password', c =>
    c.json<Answer<'getPasswordStatus'>>({ hasPassword: c.get('account').password !== null }),
  )
  .post('/password', async c => {
    const account = c.get('account')
    const { newPassword, currentPassword } = await readBody(c)
    // The new password must pass the form check before the current one is compared. An account
    // that has no password yet isn't asked for a current one.
    const next = acceptablePassword(textOf(newPassword))
    if (account.password && account.password !== currentPassword)
      throw refusal(400, 'IDENTITY_PASSWORD_CURRENT_INVALID', '当前密码不正确')
    if (account.password === next)
      throw refusal(400, 'IDENTITY_PASSWORD_SAME_AS_CURRENT', '新密码不能与当前密码相同')
    account.password = next
    return c.json({ hasPassword: true })
  })
  .get('/account/deletion', c => {
    const { deletion } = c.get('account')
    return c.json<Answer<'getAccountDeletionStatus'>>({
      status: deletion ? 'scheduled' : 'none',
      blockers: [],
    })
  })
  .post('/account/deletion/otp', c => c.json<Answer<'sendOtp'>>({ resendAfter: 60, devCode: DEV_CODE }))
  .post('/account/deletion', async c => {
    const account = c.get('account')
    if ((await readBody(c)).code !== DEV_CODE)
      throw refusal(400, 'DELETION_OTP_INVALID', '验证码不正确或已过期')
    // The negative count turns days ago into days ahead, which puts the deletion 15 days from now.
    account.deletion = { executeAt: daysAgo(-DELETION_WAIT_DAYS, 0) }
    return c.json<Answer<'requestAccountDeletion'>>(account.deletion)
  })

/**
 * Returns quietly for the right code and sets the count back to 0. The fourth wrong code in a row
 * leaves 5 - 4 = 1 try and gives a 400; the fifth leaves 0, gives a 429 and clears the count, so
 * the next round has five tries again. With the switch on 'wrong', even the right code counts as a
 * miss.
 */
function checkCode(account: Account, code: string) {
  const isWrong = code !== DEV_CODE || account.switches.value('otp') === 'wrong'
  account.wrongCodes = isWrong ? account.wrongCodes + 1 : 0
  if (!isWrong) return
  const attemptsLeft = CODE_TRIES - account.wrongCodes
  if (attemptsLeft > 0) throw refusal(400, 'CHANNEL_OTP_INVALID', '验证码不正确', { vars: { attemptsLeft } })
  account.wrongCodes = 0
  throw refusal(429, 'CHANNEL_OTP_LOCKED', '验证码错误次数过多，请重新获取')
}

/**
 * Hands the password back so that callers can check and assign in one go. 'abcdefg1' passes with
 * its 8 characters, while 'abcdefgh' fails for want of a digit.
 */
function acceptablePassword(password: string) {
  if (password.length < 8 || !/[a-z]/i.test(password) || !/\d/.test(password))
    throw refusal(400, 'CHANNEL_WEAK_PASSWORD', '密码至少 8 位，需同时包含字母和数字')
  return password
}

/** Signing in again withdraws a deletion that has not been carried out yet. */
function signIn(c: Context<BackendEnv>, account: Account): AuthResponse {
  // Read before the flag is cleared, since the answer must still tell that this was the first
  // sign-in.
  const { isNewUser } = account
  account.isNewUser = false
  account.deletion = null
  const session = sessionOf(c, account)
  if (!isNewUser) return { session, isNewUser }
  // Runs at the first sign-in only, as later ones have returned above. An invited user gets 20,000
  // credits added here and is told of 30000; anyone else is told of 10000 and nothing is added
  // here.
  if (account.isInvited) addCredits(account.wallet, { source: 'referral', credits: 20_000 })
  return { session, isNewUser, signupGrantedCredits: account.isInvited ? '30000' : '10000' }
}

function sessionOf(c: Context<BackendEnv>, account: Account): AuthResponse['session'] {
  return {
    ...c.get('world').sessions.open(account.phone),
    actor: { tavikUserId: account.userId, boundOrgId: null },
  }
}
