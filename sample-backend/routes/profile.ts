import { type Context, Hono } from 'hono'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import type { Account } from '../core/Account.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { fileUrl } from '../core/ownUrl.ts'
import { cursorPage } from '../core/paging.ts'
import { readBody, requiredText, textOf } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { daysAgo, nowTime } from '../core/sampleTime.ts'
import { SCENARIOS } from '../samples/scenarios.ts'
import { contactsOf, withReportCount } from './subjects.ts'

const SKILL_IDS = ['bazi', 'liuyao', 'hepan', 'zeshi', 'ceming', 'guanxiang'].map(type => `skill.${type}`)

export const profileRoutes = new Hono<BackendEnv>()
  .get('/profile/overview', c => {
    const account = c.get('account')
    const overview: ProfileOverview = {
      identity: identityOf(account),
      gender: account.gender,
      self: withReportCount(account, account.self),
      contacts: contactsOf(account),
      onboardingGuideCompletedAt: account.guideCompletedAt,
    }
    return c.json(overview)
  })
  .put('/profile/gender', async c => {
    const { gender } = await readBody(c)
    if (gender !== 'male' && gender !== 'female') throw refusal(400, 'INVALID_BODY', '请选择性别')
    c.get('account').gender = gender
    return c.json({ gender })
  })
  .put('/profile/identity', async c => {
    const account = c.get('account')
    const body = await readBody(c)
    if ('displayName' in body) {
      account.displayName = textOf(body.displayName).trim()
      if (account.self) account.self = { ...account.self, label: account.displayName }
    }
    if ('avatarRef' in body) account.avatar = uploadedPicture(c, textOf(body.avatarRef))
    return c.json(identityOf(account))
  })
  .post('/onboarding/guide/complete', c => {
    const account = c.get('account')
    account.guideCompletedAt ??= nowTime()
    return c.json({ onboardingGuideCompletedAt: account.guideCompletedAt })
  })
  .get('/privacy/training-consent', c => c.json(c.get('account').trainingConsent))
  .put('/privacy/training-consent', async c => {
    const granted = (await readBody(c)).granted === true
    const consent = { granted, updatedAt: nowTime() }
    c.get('account').trainingConsent = consent
    return c.json(consent)
  })
  .get('/skills/availability', c => c.json({ enabled: SKILL_IDS, guanxiangEntryAllowed: true }))
  .get('/scenarios', c => c.json(SCENARIOS))
  .get('/invite-code', c => {
    const { inviteCode } = c.get('account')
    return c.json(inviteCode && { code: inviteCode })
  })
  .post('/invite-code', c => {
    const account = c.get('account')
    account.inviteCode ??= `TV${account.phone.slice(-4)}`
    return c.json({ code: account.inviteCode })
  })
  .get('/referral/earnings', c => {
    const invited = c.get('account').seed === 'furnished' ? INVITED_FRIENDS() : []
    return c.json({
      totalCredits: String(invited.length * 30_000),
      successfulInviteCount: invited.length,
      ...cursorPage(invited, c.req.query()),
    })
  })
  .post('/drive/files/upload-inline', async c => {
    const body = await readBody(c)
    const { files, userId } = c.get('account')
    const spaceId = `drive-${userId}`
    const file = files.add(Buffer.from(requiredText(body, 'base64'), 'base64'), textOf(body.mime))
    return c.json({
      id: file.id,
      spaceId,
      uri: `drive://${spaceId}/${file.id}`,
      externalUrl: fileUrl(c, file.id),
    })
  })

const INVITED_FRIENDS = () => [
  { createdAt: daysAgo(6, 21, 12), credits: '30000' },
  { createdAt: daysAgo(33, 9, 47), credits: '30000' },
]

const identityOf = ({ displayName, avatar }: Account) => ({
  displayName,
  ...(avatar && { avatarUrl: avatar.url, avatarRef: avatar.ref }),
})

/** "drive:<space>:<file>", as the client names a picture that it has uploaded. */
function uploadedPicture(c: Context<BackendEnv>, ref: string) {
  const id = ref.split(':').at(-1) ?? ''
  return c.get('account').files.find(id) ? { ref, url: fileUrl(c, id) } : null
}
