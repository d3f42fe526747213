import type { Scenario, ScenarioList } from '@/shared/chat/parseScenarioList.ts'

type Scenarios = readonly Scenario[]
type TimeslotRules = ScenarioList['timeslotRules']

/** Of the two almanac questions the one about today leads in the morning, the one about tomorrow later. */
const ALMANAC_TODAY_ID = 'jinri'
const ALMANAC_TOMORROW_ID = 'mingri'
const ALMANAC_SWITCH_HOUR = 14

export const SCENARIO_GROUP_SIZE = 6

interface Arrangement {
  items: Scenarios
  /** The other almanac question: it closes the last group. */
  separatedAlmanac: Scenario | null
}

interface ArrangeOptions {
  now: Date
  /** Asked today already: these come last. */
  dwellOffIds: ReadonlySet<string>
  timeslotRules: TimeslotRules
  groupSize?: number
}

export function arrangeScenarios(
  scenarios: Scenarios,
  { now, dwellOffIds, timeslotRules, groupSize = SCENARIO_GROUP_SIZE }: ArrangeOptions,
): Arrangement {
  const almanacIds = [ALMANAC_TODAY_ID, ALMANAC_TOMORROW_ID]
  const [leadId, apartId] = now.getHours() < ALMANAC_SWITCH_HOUR ? almanacIds : almanacIds.reverse()
  const lead = scenarios.filter(({ scenarioId }) => scenarioId === leadId)
  const others = scenarios.filter(({ scenarioId }) => !almanacIds.includes(scenarioId))
  const isUsed = ({ scenarioId }: Scenario) => dwellOffIds.has(scenarioId)
  const ordered = [...lead, ...others.filter(one => !isUsed(one)), ...others.filter(isUsed)]

  const { items, pinnedIndices } = applyTimeslotPins(ordered, timeslotRules, now, groupSize)
  return {
    items: promoteFeaturedScenario(items, lead.length > 0 ? [0, ...pinnedIndices] : pinnedIndices),
    separatedAlmanac: scenarios.find(({ scenarioId }) => scenarioId === apartId) ?? null,
  }
}

/** While a rule's hours last, the first scenario of its category has a fixed place; never that of the lead. */
export function applyTimeslotPins(items: Scenarios, rules: TimeslotRules, now: Date, groupSize: number) {
  const pinned = new Set<Scenario>()
  let arranged = items
  for (const { category, startMinute, endMinute, targetGroup, targetPosition } of rules) {
    const item = arranged.find(one => one.category === category)
    if (!item || !isWithinMinuteWindow(now, startMinute, endMinute)) continue
    const index = Math.min(Math.max(1, targetGroup * groupSize + targetPosition), items.length - 1)
    arranged = arranged.filter(one => one !== item).toSpliced(index, 0, item)
    pinned.add(item)
  }
  return { items: arranged, pinnedIndices: [...pinned].map(item => arranged.indexOf(item)) }
}

/** The end isn't part of the window, which may go past midnight. */
export function isWithinMinuteWindow(now: Date, start: number, end: number): boolean {
  const minute = 60 * now.getHours() + now.getMinutes()
  return start <= end ? start <= minute && minute < end : minute >= start || minute < end
}

/** The featured one moves up, behind all that have a fixed place. */
export function promoteFeaturedScenario(items: Scenarios, pinnedIndices: readonly number[]): Scenarios {
  const from = items.findIndex(({ featured }) => featured === true)
  const featured = items[from]
  const target = Math.min(Math.max(-1, ...pinnedIndices) + 1, items.length - 1)
  return featured && from > target ? items.toSpliced(from, 1).toSpliced(target, 0, featured) : items
}

export function chunkScenarioGroups(
  { items, separatedAlmanac }: Arrangement,
  groupSize = SCENARIO_GROUP_SIZE,
): Scenarios[] {
  const size = groupSize < 1 ? SCENARIO_GROUP_SIZE : groupSize
  const groups = Array.from({ length: Math.ceil(items.length / size) }, (_, index) =>
    items.slice(index * size, (index + 1) * size),
  )
  if (!separatedAlmanac) return groups
  const last = groups.at(-1)
  return last && last.length < size
    ? groups.with(-1, [...last, separatedAlmanac])
    : [...groups, [separatedAlmanac]]
}

export const nextScenarioGroup = (index: number, count: number) => (count > 0 ? (index + 1) % count : 0)

/** Names an order in the statistics. */
export function scenarioOrderVersion(ids: readonly string[]): string {
  const text = ids.join(',')
  let hash = 5381
  for (let i = 0; i < text.length; i += 1) hash = (Math.imul(hash, 33) + text.charCodeAt(i)) | 0
  return (hash >>> 0).toString(36)
}
