/*
 * Defines the report-card calls for operators, from lots, ledger and purchases to adjustments and
 * reconciliation. A route's `write` chooses which of the given fields are sent, and its `read`
 * turns the body into what callers get, sometimes with the help of the given fields or the
 * response headers. Single records pass through the readers of reportCardRecords.ts, which fill
 * gaps, and the helpers above the table apply these to pages, searches and details. Where a route
 * combines byIdempotencyKey with its own functions, the spread comes first so that its own ones
 * win.
 */
import type { HttpResponse } from '@/platform/http/httpClient.ts'
import { isCount, isOneOf } from '@/shared/values.ts'
import { byIdempotencyKey, type Fields, family, get, post, recordOf } from './endpoint.ts'
import {
  type ReadRecord,
  readCorrection,
  readLedgerEntry,
  readLot,
  readOperation,
  readPurchase,
  readReconcileCase,
  readReconcileRun,
  readRefundEffect,
} from './reportCardRecords.ts'

/**
 * adminGetReportCardCapabilities drops every name that isn't listed here, so a new capability
 * stays invisible to callers until it is added.
 */
const CAPABILITIES = [
  'platform_capabilities.manage',
  'report_cards.read',
  'report_cards.pii_resolve',
  'report_cards.export',
  'report_cards.adjustment.grant',
  'report_cards.adjustment.revoke',
  'report_cards.fulfillment.replay',
  'report_cards.reconcile.read',
  'report_cards.reconcile.run',
  'report_cards.reconcile.resolve',
] as const

/**
 * A missing list becomes an empty one, so the `map` calls on it can't throw.
 */
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : [])
/**
 * Keeps an absent payment or lot as null. A reader fills gaps with defaults, which would make
 * nothing look like a record.
 */
const orNull = (value: unknown, read: ReadRecord) => (value ? read(value) : null)

const pageOf = (readRecord: ReadRecord) => ({
  read(body: unknown) {
    const page = recordOf(body)
    // The other fields of the page, such as a total or a cursor, pass through untouched. `items`
    // has to follow the spread, or the raw records would replace the read ones.
    return { ...page, items: listOf(page.items).map(readRecord) }
  },
})

const foundBy = (fields: readonly string[], readRecord: ReadRecord) => ({
  // Sends only the listed fields. The limit is fixed, and as no page or cursor goes along, a
  // search asks for 100 records at most.
  write: (given: Fields) => ({ ...pick(given, fields), limit: 100 }),
  // Callers get a bare array here, not a page as from pageOf.
  read: (body: unknown) => listOf(recordOf(body).items).map(readRecord),
})

/**
 * A name that the record lacks still becomes a key, with undefined as its value. JSON.stringify
 * leaves such a key out, whereas pickOrNull would send or show an explicit null.
 */
const pick = (record: Fields, names: readonly string[]): Fields =>
  Object.fromEntries(names.map(name => [name, record[name]]))

const pickOrNull = (record: Fields, names: readonly string[]): Fields =>
  Object.fromEntries(names.map(name => [name, record[name] ?? null]))

/**
 * The body is the CSV text itself, so everything about the export has to come from the response
 * headers.
 */
const exported = {
  textAnswer: true,
  read(body: unknown, _fields: Fields, { headers }: HttpResponse) {
    // Without the header this is Number(undefined), which is NaN and no count, so the result below
    // is 0. A header of "42" gives 42.
    const rowCount = Number(headers['x-export-row-count'])
    return {
      csv: String(body ?? ''),
      rowCount: isCount(rowCount) ? rowCount : 0,
      truncated: headers['x-export-truncated']?.toLowerCase() === 'true',
      readAt: headers['x-export-read-at'] ?? null,
    }
  },
}

function readOverview(body: unknown) {
  const { readAt, grantedLast24h, consumedLast24h, openReconcileCases, criticalReconcileCases } =
    recordOf(body)
  // The counts called "today" are the server's figures for the last 24 hours, not for a calendar
  // day. `unconservedLots` appears only if the server sent its count: spreading false adds no key.
  return {
    range: { from: '', to: '', readAt, timezone: 'Asia/Shanghai' },
    grantedToday: grantedLast24h,
    consumedToday: consumedLast24h,
    manualReconciliation: openReconcileCases,
    ...(criticalReconcileCases !== undefined && { unconservedLots: criticalReconcileCases }),
  }
}

function readUser(body: unknown) {
  const user = recordOf(body)
  if (!user.actorId) return null
  const names = ['actorId', 'displayName', 'maskedPhone', 'status', 'registeredAt', 'boundKol']
  // The server's createdAt is passed on as registeredAt and replaces a field of that name.
  // Whatever else is missing from the names becomes null.
  return pickOrNull({ ...user, registeredAt: user.createdAt }, names)
}

function readActorProfile(value: unknown) {
  const profile = recordOf(value)
  // A bound record counts only with an orgId, which also serves as its name if there is none: an
  // orgId of k1 alone gives the name k1 and the status "unknown".
  const { orgId, name, status } = recordOf(profile.boundKol)
  return {
    actorId: String(profile.actorId),
    ...pickOrNull(profile, ['displayName', 'maskedPhone', 'status', 'registeredAt']),
    boundKol: orgId ? { orgId, name: name ?? orgId, status: status ?? 'unknown' } : null,
  }
}

/** What each decision about a case carries beside the version that it was made on. */
const CASE_FIELDS: Readonly<Record<string, readonly string[]>> = {
  resolve: ['disposition', 'note'],
  triage: ['ownerActorId', 'externalTicketReference'],
}

export const reportCardEndpoints = family('/v1/admin/billing/report-cards', {
  adminGetReportCardCapabilities: get('/capabilities', {
    read: body => ({
      capabilities: listOf(recordOf(body).capabilities).filter(name => isOneOf(CAPABILITIES, name)),
    }),
  }),
  adminGetReportCardOverview: get('/overview', { read: readOverview }),
  adminResolveReportCardUser: post('/users/resolve', {
    // Only the phone number is sent, whatever else the caller passes.
    write: ({ phone }) => ({ phone }),
    read: readUser,
  }),
  adminListReportCardActorProfiles: get('/users/profiles', {
    read: body => listOf(recordOf(body).items).map(readActorProfile),
  }),
  adminGetReportCardAccount: get('/accounts/:actorId', {
    // The id that was asked for follows the spread and so wins over one in the body.
    read: (body, { actorId }) => ({ ...recordOf(body), actorId }),
  }),

  adminListReportCardLots: get('/lots', pageOf(readLot)),
  adminGetReportCardLot: get('/lots/:lotId', {
    read(body) {
      const { lot, ledger, payment, operations, refundEffects } = recordOf(body)
      return {
        lot: readLot(lot),
        ledger: listOf(ledger).map(readLedgerEntry),
        payment: orNull(payment, readPurchase),
        operations: listOf(operations).map(readOperation),
        refundEffects: listOf(refundEffects).map(readRefundEffect),
      }
    },
  }),
  adminListReportCardLedger: get('/ledger', pageOf(readLedgerEntry)),
  adminSearchReportCardLedger: post(
    '/ledger/search',
    foundBy(['actorId', 'reportType', 'businessReference'], readLedgerEntry),
  ),
  adminExportReportCardLedger: get('/ledger/export', exported),

  adminListReportCardPurchases: get('/purchases', pageOf(readPurchase)),
  adminSearchReportCardPurchases: post('/purchases/search', foundBy(['paymentTransactionId'], readPurchase)),
  adminExportReportCardPurchases: get('/purchases/export', exported),
  adminGetReportCardPurchase: get('/purchases/:paymentTransactionId', {
    read(body) {
      const { payment, lots, ledger, corrections, refundEffects, operations } = recordOf(body)
      return {
        payment: readPurchase(payment),
        lots: listOf(lots).map(readLot),
        ledger: listOf(ledger).map(readLedgerEntry),
        corrections: listOf(corrections).map(readCorrection),
        refundEffects: listOf(refundEffects).map(readRefundEffect),
        operations: listOf(operations).map(readOperation),
      }
    },
  }),

  adminPreviewReportCardAdjustment: post('/adjustments/preview', {
    // The validity is handed back as the caller gave it, not read from the body, and the two
    // available quantities get the longer names that callers use.
    read(body, { validity }) {
      const { actorId, reportType, beforeAvailable, afterAvailable, quantity } = recordOf(body)
      return {
        actorId,
        reportType,
        beforeAvailableQuantity: beforeAvailable,
        afterAvailableQuantity: afterAvailable,
        quantity,
        validity,
      }
    },
  }),
  adminGrantReportCardAdjustment: post('/adjustments', byIdempotencyKey),
  adminPreviewReportCardRevoke: post('/lots/:lotId/revoke/preview', {
    // Both fields follow the spread and override the body: any answer that gets here is marked
    // revocable, with the quantity that was asked for.
    read: (body, { requestedQuantity }) => ({ ...recordOf(body), revocable: true, requestedQuantity }),
  }),
  adminRevokeReportCardLot: post('/lots/:lotId/revoke', byIdempotencyKey),
  adminReplayReportCardSettlement: post('/settlements/:paymentEventId/replay', byIdempotencyKey),

  adminListReportCardReconcileRuns: get('/reconcile/runs', pageOf(readReconcileRun)),
  adminRunReportCardReconciliation: post('/reconcile/runs', {
    ...byIdempotencyKey,
    write: fields => pick(fields, ['rangeFrom', 'rangeTo']),
    read(body) {
      // The run's id is taken from `runId` or else `id`. The two counts get no default, so a count
      // that wasn't sent stays undefined and can't be taken for 0.
      const { alreadyApplied, adminOperationId, runId, id, status, scannedCount, caseCount } = recordOf(body)
      return {
        alreadyApplied: alreadyApplied ?? false,
        adminOperationId: adminOperationId ?? '',
        runId: runId ?? id ?? '',
        status: status ?? 'running',
        scannedCount,
        caseCount,
      }
    },
  }),
  adminListReportCardReconcileCases: get('/reconcile/cases', pageOf(readReconcileCase)),
  adminGetReportCardReconcileCase: get('/reconcile/cases/:caseId', {
    read(body) {
      // `case` is a reserved word and can't name a variable, hence the renaming.
      const { case: reconcileCase, payment, lot, ledger, operations } = recordOf(body)
      return {
        case: readReconcileCase(reconcileCase),
        payment: orNull(payment, readPurchase),
        lot: orNull(lot, readLot),
        ledger: listOf(ledger).map(readLedgerEntry),
        operations: listOf(operations).map(readOperation),
      }
    },
  }),
  adminMutateReportCardReconcileCase: post('/reconcile/cases/:caseId/:action', {
    ...byIdempotencyKey,
    // The action selects the fields: "resolve" sends expectedVersion, disposition and note,
    // "triage" sends expectedVersion, ownerActorId and externalTicketReference. An action without
    // an entry in CASE_FIELDS sends the version alone.
    write: fields => pick(fields, ['expectedVersion', ...(CASE_FIELDS[String(fields.action)] ?? [])]),
    // If the body names no version, the one after the expected version is assumed. Number matters
    // there: an expectedVersion of "3" gives 4, where plain addition would give "31".
    read(body, { caseId, expectedVersion }) {
      const result = recordOf(body)
      return {
        alreadyApplied: result.alreadyApplied ?? false,
        adminOperationId: result.adminOperationId ?? '',
        caseId: result.caseId ?? caseId,
        status: result.status ?? 'unknown',
        version: result.version ?? Number(expectedVersion) + 1,
      }
    },
  }),
})
