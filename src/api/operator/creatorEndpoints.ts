import { family, get, patch, post, put, remove } from './endpoint.ts'

/** The workspace of the people who teach the master. */
export const creatorEndpoints = {
  ...family('/v1/channel/creator/otp', {
    sendCreatorOtp: post('/send'),
    verifyCreatorOtp: post('/verify'),
  }),
  ...family('/v1/me', {
    createKolInviteCode: post('/invite-code/org'),
    getMyPayoutBreakdown: get('/payout/breakdown'),
    listMyPayoutLedger: get('/payout/ledger'),
    getMyOrg: get('/org'),
    listMyOrgMembers: get('/org/members'),
    addOrgMember: post('/org/members'),
    updateOrgMember: patch('/org/members/:memberId'),
    removeOrgMember: remove('/org/members/:memberId'),
  }),
  ...family('/v1/me/kol/scoring-standard', {
    getMyScoringStandard: get(''),
    getMyScoringStandardHistory: get('/history'),
    getMyScoringStandardCases: get('/cases'),
    getMyScoringStandardVersion: get('/versions/:version'),
    saveMyScoringStandard: put(''),
    freezeMyScoringStandard: post('/freeze'),
  }),
  ...family('/v1/me/kol/dashboard', {
    getKolDashboard: get(''),
    getKolDashboardOps: get('/ops'),
    getKolDashboardScoreFacets: get('/score-facets'),
    getKolDashboardErrorLeads: get('/error-leads'),
    getKolDashboardTodos: get('/todos'),
  }),
  ...family('/v1/me/kol', {
    getAnnotationQueue: get('/annotation/queue'),
    getAnnotationCase: get('/annotation/cases/:caseId'),
    getAnnotationReportPreview: get('/annotation-report/:reportId/preview'),
    createAnnotation: post('/annotation/cases/:caseId/annotations'),
    updateAnnotation: patch('/annotation/annotations/:annotationId'),
    deleteAnnotation: remove('/annotation/annotations/:annotationId'),
    submitAnnotationVerdict: post('/annotation/cases/:caseId/verdict'),
    unfinalizeAnnotationCase: post('/annotation/cases/:caseId/unfinalize'),
    addAnnotationRuling: post('/annotation/cases/:caseId/rulings'),
    setAnnotationCutoff: put('/annotation/cutoff'),
    supersedeEligibleAnnotations: post('/annotation/supersede-eligible'),
    restoreAnnotationCase: post('/annotation/cases/:caseId/restore'),
  }),
  ...family('/v1/me/kol/eval', {
    getEvalTasks: get('/tasks'),
    createEvalTask: post('/tasks'),
    getEvalTask: get('/tasks/:taskId'),
    getEvalItem: get('/items/:itemId'),
    voteEvalItem: post('/items/:itemId/vote'),
  }),
}
