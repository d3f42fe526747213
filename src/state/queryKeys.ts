/** A key also stands for every longer key that begins with it. */
export const queryKeys = {
  history: (conversationId: string) => ['history', conversationId] as const,
  profile: (userId: string) => ['profile', userId] as const,
  subscription: (userId: string) => ['subscription', userId] as const,
  // Not a prefix of the password and deletion keys below, whose second part differs:
  // `patchProfile` reloads the profile and leaves those two alone.
  profileMe: () => ['profile', 'me'] as const,
  passwordStatusMe: () => ['profile', 'password', 'me'] as const,
  accountDeletionMe: () => ['profile', 'account-deletion', 'me'] as const,
  trainingConsentMe: () => ['privacy', 'training-consent', 'me'] as const,

  channelConfig: () => ['channel', 'config'] as const,
  referralEarnings: () => ['referral', 'earnings'] as const,

  subjectSelf: () => ['subjects', 'self'] as const,
  subjectsContacts: () => ['subjects', 'contacts'] as const,
  // The full list gets 'all' in both places, as in ['subjects', 's1', 'reports', 'all', 'all'],
  // while page 2 of 10 ends in 2, 10. So each page has its own entry, and the full list's key is
  // no prefix of the others.
  subjectReports: (subjectId: string, page?: number, pageSize?: number) =>
    ['subjects', subjectId, 'reports', page ?? 'all', pageSize ?? 'all'] as const,
  // The common beginning of a person's full, paged and infinite lists: `showSaved` reloads all of
  // them with this one key.
  subjectReportsAll: (subjectId: string) => ['subjects', subjectId, 'reports'] as const,
  // 'infinite' stands where the paged key has its page. The entries must stay apart, as an
  // infinite query caches an object of pages and a plain one a single answer.
  subjectReportsInfinite: (subjectId: string, pageSize: number) =>
    ['subjects', subjectId, 'reports', 'infinite', pageSize] as const,
  // Covers the infinite list and the preview, so that deleting a person reloads both.
  myReportsAll: () => ['reports', 'me'] as const,
  myReportsInfinite: (pageSize: number) => ['reports', 'me', 'infinite', pageSize] as const,
  myReportsPreview: (pageSize: number) => ['reports', 'me', 'preview', pageSize] as const,

  skillAvailabilityMe: () => ['skills', 'availability', 'me'] as const,
  masterSpace: () => ['master', 'space'] as const,
  scenariosMe: () => ['scenarios', 'me'] as const,
  // Covers the home keys below. A change of the own record reloads them all, a new profile name
  // only `homeCast`.
  homeAll: () => ['home'] as const,
  homeDailyKeywords: () => ['home', 'daily-keywords'] as const,
  homeTopicRecall: () => ['home', 'recall-topic'] as const,
  homeDailyGrowth: () => ['home', 'daily-growth'] as const,
  homeCast: () => ['home', 'cast'] as const,
  homeSanjie: (period: string) => ['home', 'sanjie', period] as const,

  // Also the beginning of each `upgradeQuote`, so invalidating the subscription makes the quotes
  // stale with it, but not the cheapest membership or the offers.
  subscriptionMe: () => ['subscription', 'me'] as const,
  cheapestMembership: () => ['subscription', 'cheapest'] as const,
  upgradeQuote: (slot: string) => ['subscription', 'me', 'upgrade-quote', slot] as const,
  membershipOffers: () => ['subscription', 'offers'] as const,
  billingHistory: (offset: number) => ['billing', 'history', offset] as const,
  billingAccount: () => ['billing', 'account'] as const,
  rechargeConfig: () => ['billing', 'recharge-config'] as const,
  creditPackOffers: (surface: string) => ['billing', 'credit-pack-offers', surface] as const,
  creditsAll: () => ['credits'] as const,
  creditsSummaryMe: () => ['credits', 'summary', 'me'] as const,
  creditsLedger: (line: string) => ['credits', 'ledger', line] as const,
  reportCardsAll: () => ['report-cards'] as const,
  reportCardInventory: () => ['report-cards', 'inventory'] as const,
  reportCardOffers: () => ['report-cards', 'offers'] as const,
  reportCardBalance: () => ['report-cards', 'balance'] as const,
  // Invalidating the list of gifts reaches each single gift, too.
  reportCardGifts: () => ['report-cards', 'gifts'] as const,
  reportCardGift: (giftId: string) => ['report-cards', 'gifts', giftId] as const,
  // Begins with a word of its own, so `reportCardsAll` doesn't reach it: a claim token has to be
  // invalidated by its own key.
  giftClaimToken: (giftId: string) => ['gift-claim-token', giftId] as const,
  reportCardUsages: () => ['report-cards', 'usages'] as const,

  guanxiangConsent: (spaceId: string) => ['guanxiang', 'consent', spaceId] as const,
  guanxiangAdmission: (spaceId: string) => ['guanxiang', 'admission', spaceId] as const,
  guanxiangTaskStatus: (spaceId: string, sessionId: string) =>
    ['guanxiang', 'task-status', spaceId, sessionId] as const,
}
