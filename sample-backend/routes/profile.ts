/*
 * Reads and changes what an account says about its owner: name, picture, gender, consent, invite
 * code and uploaded files. Changes are written straight onto the account object, and later reads
 * are built from it. The account and its "self" person overlap, so gender and display name are
 * copied to self whenever they change. Uploaded files are stored first and named afterwards by
 * reference, which is how a new profile picture is set.
 */
import { type Context, Hono } from 'hono'
import { textOf } from '@/shared/looseFields.ts'
import type { ProfileOverview } from '@/shared/ProfileOverview.ts'
import { REPORT_NAMES, REPORT_TYPES } from '@/shared/reports/reportTypes.ts'
import type { Account } from '../core/Account.ts'
import type { Answer } from '../core/Answer.ts'
import type { BackendEnv } from '../core/BackendEnv.ts'
import { fileUrl } from '../core/ownUrl.ts'
import { cursorPage } from '../core/paging.ts'
import { readBody, requiredText } from '../core/readBody.ts'
import { refusal } from '../core/refusal.ts'
import { daysAgo, nowTime } from '../core/sampleTime.ts'
import { SCENARIOS } from '../samples/scenarios.ts'
import { contactsOf, replaceSelf, selfOf } from './subjects.ts'

/**
 * Every report type's skill is listed as enabled, for every account.
 */
const SKILL_IDS = REPORT_TYPES.map(type => REPORT_NAMES[type].skillId)

export const profileRoutes = new Hono<BackendEnv>()
  .get('/profile/overview', c => {
    const account = c.get('account')
    const overview: ProfileOverview = {
      identity: identityOf(account),
      gender: account.gender,
      self: selfOf(account),
      contacts: contactsOf(account),
      onboardingGuideCompletedAt: account.guideCompletedAt,
    }
    return c.json<Answer<'getProfile'>>(overview)
  })
  .put('/profile/gender', async c => {
    const { gender } = await readBody(c)
    if (gender !== 'male' && gender !== 'female') throw refusal(400, 'INVALID_BODY', '请选择性别')
    const account = c.get('account')
    account.gender = gender
    // The account's gender is kept even before a birth has been entered. When self exists it must
    // follow, since the readings use the gender stored there.
    if (account.self) replaceSelf(account, { ...account.self, gender })
    return c.json<Answer<'setMyGender'>>({ gender })
  })
  .put('/profile/identity', async c => {
    const account = c.get('account')
    const body = await readBody(c)
    // Tests for the field's presence, so a request that changes just the picture leaves the name
    // alone, while an empty name is stored as given.
    if ('displayName' in body) {
      account.displayName = textOf(body.displayName).trim()
      // Self carries the name as its label, so both must change together.
      if (account.self) account.self = { ...account.self, label: account.displayName }
    }
    // A reference to a file the account doesn't hold yields null, which removes the present
    // picture.
    if ('avatarRef' in body) account.avatar = uploadedPicture(c, textOf(body.avatarRef))
    return c.json<Answer<'updateProfileIdentity'>>(identityOf(account))
  })
  .post('/onboarding/guide/complete', c => {
    const account = c.get('account')
    // The first completion time is kept; completing the guide again returns it unchanged.
    account.guideCompletedAt ??= nowTime()
    return c.json<Answer<'completeOnboardingGuide'>>({ onboardingGuideCompletedAt: account.guideCompletedAt })
  })
  .get('/privacy/training-consent', c =>
    c.json<Answer<'getTrainingConsent'>>(c.get('account').trainingConsent),
  )
  .put('/privacy/training-consent', async c => {
    // Nothing but a literal true grants consent: "true", 1 or a missing field is stored as a
    // refusal.
    const granted = (await readBody(c)).granted === true
    const consent = { granted, updatedAt: nowTime() }
    c.get('account').trainingConsent = consent
    return c.json<Answer<'updateTrainingConsent'>>(consent)
  })
  .get('/skills/availability', c =>
    c.json<Answer<'getMySkillAvailability'>>({ enabled: SKILL_IDS, guanxiangEntryAllowed: true }),
  )
  .get('/scenarios', c => c.json(SCENARIOS))
  .get('/invite-code', c => {
    const { inviteCode } = c.get('account')
    return c.json<Answer<'getMyInviteCode'>>(inviteCode ? { code: inviteCode } : null)
  })
  .post('/invite-code', c => {
    const account = c.get('account')
    // Made once and then reused. A phone ending in 1234 gives TV1234. The GET route never creates
    // a code and answers null until this has run.
    account.inviteCode ??= `TV${account.phone.slice(-4)}`
    return c.json<Answer<'createInviteCode'>>({ code: account.inviteCode })
  })
  .get('/referral/earnings', c => {
    // Built anew for each request, so the dates stay relative to today. The amounts are 9900 at
    // index 0, 5 and 10, and 950 + 30 × index elsewhere, 39,780 in all.
    const earnings = c.get('account').seed === 'furnished' ? REFERRAL_EARNINGS() : []
    // The total covers all earnings, not just the page that cursorPage returns.
    return c.json<Answer<'getReferralEarnings'>>({
      totalCredits: String(earnings.reduce((sum, { credits }) => sum + Number(credits), 0)),
      successfulInviteCount: earnings.length > 0 ? 2 : 0,
      ...cursorPage(earnings, c.req.query()),
    })
  })
  .post('/drive/files/upload-inline', async c => {
    const body = await readBody(c)
    const { files, userId } = c.get('account')
    // Derived from the user id, so all uploads of one account share a space.
    const spaceId = `drive-${userId}`
    const file = files.add(Buffer.from(requiredText(body, 'base64'), 'base64'), textOf(body.mime))
    return c.json<Answer<'uploadFileInline'>>({
      id: file.id,
      spaceId,
      uri: `drive://${spaceId}/${file.id}`,
      externalUrl: fileUrl(c, file.id),
    })
  })

/** Two friends: what they got with their first payment, and a part of each later one. */
const REFERRAL_EARNINGS = () =>
  [6, 13, 20, 27, 33, 34, 48, 62, 76, 90, 104, 118].map((days, index) => ({
    createdAt: daysAgo(days, 9 + index, 12),
    credits: String(index % 5 === 0 ? 9900 : 950 + 30 * index),
  }))

/**
 * Both avatar fields are left out together when there is no picture.
 */
const identityOf = ({ displayName, avatar }: Account) => ({
  displayName,
  ...(avatar && { avatarUrl: avatar.url, avatarRef: avatar.ref }),
})

/** "drive:<space>:<file>", as the client names a picture that it has uploaded. */
function uploadedPicture(c: Context<BackendEnv>, ref: string) {
  // Takes the part after the last colon, so "drive:s1:f9" looks up "f9". The whole reference is
  // kept, because identityOf sends it back to the client.
  const id = ref.split(':').at(-1) ?? ''
  return c.get('account').files.find(id) ? { ref, url: fileUrl(c, id) } : null
}
