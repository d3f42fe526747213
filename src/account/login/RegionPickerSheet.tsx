/*
 * Lets the user pick a country or region from a sheet, by scrolling or by searching. Bindings
 * become rows, the rows become titled sections, and a tap sends the region's code to the caller
 * before the sheet closes. The search text is the only state kept here; selection and visibility
 * belong to the caller.
 */
import { useState } from 'react'
import type { CountryRegion } from '@/shared/signIn/countryRegions.ts'
import { normalizeRegionCode } from '@/shared/signIn/phoneRules.ts'
import { classNames } from '@/ui/classNames.ts'
import { TextField } from '@/ui/fields/TextField.tsx'
import { BottomSheet } from '@/ui/layers/BottomSheet.tsx'
import type { PhoneRegionBinding } from './phoneRegionState.ts'
import { regionRowsFromBindings, searchRegions, splitPopularRegions } from './regionRows.ts'

interface RegionPickerSheetProps {
  visible: boolean
  onClose: () => void
  selected: string
  bindings: readonly PhoneRegionBinding[]
  popularRegions: readonly string[]
  /**
   * Keeps the sheet shut even when `visible` is true, and makes `handleSelect` ignore a tap.
   */
  disabled?: boolean
  onSelect: (code: string) => void
}

export function RegionPickerSheet({
  visible,
  onClose,
  selected,
  bindings,
  popularRegions,
  disabled = false,
  onSelect,
}: RegionPickerSheetProps) {
  const [query, setQuery] = useState('')
  const rows = regionRowsFromBindings(bindings)
  // Normalized so that it can be compared with the `iso` of the rows.
  const selectedCode = normalizeRegionCode(selected)
  // Falls back to the first row for the calling code at the bottom, and is undefined for an empty
  // list, which leaves the number out. The highlight compares with `selectedCode` instead, so a
  // fallback row is not marked as chosen.
  const selectedRow = rows.find(({ iso }) => iso === selectedCode) ?? rows[0]

  const sections = sectionsOf(rows, popularRegions, query)

  // Clears the search on the way out, so the next opening starts with the full list. Closing by
  // hand and closing after a choice both pass through here.
  const close = () => {
    setQuery('')
    onClose()
  }
  const handleSelect = (code: string) => {
    if (disabled) return
    onSelect(code)
    close()
  }

  return (
    <BottomSheet visible={visible && !disabled} onClose={close}>
      <div className="px-20 pt-24 pb-[calc(env(safe-area-inset-bottom,0px)+16px)]">
        <h2 className="text-center font-brush text-20 text-ink">选择国家或地区</h2>
        <TextField
          className="mt-16"
          value={query}
          onInput={setQuery}
          placeholder="搜索国家或区号"
          confirmType="search"
          testId="login.region-search"
        />
        <div className="mt-8 h-340 overflow-y-auto overscroll-contain pb-32 [mask-image:linear-gradient(#000_calc(100%-32px),transparent)]">
          {sections.length === 0 && (
            <p className="pt-60 text-center font-body text-15 text-ink-soft" role="status">
              没有找到这个国家或地区
            </p>
          )}
          {sections.map(({ title, regions }) => (
            <section key={title}>
              <h3 className="px-12 pt-14 pb-6 font-ui text-12 text-ink-soft">{title}</h3>
              {regions.map(region => (
                <RegionRow
                  key={region.iso}
                  region={region}
                  isSelected={region.iso === selectedCode}
                  onClick={() => handleSelect(region.iso)}
                />
              ))}
            </section>
          ))}
        </div>
        <p className="mt-12 text-center font-ui text-12 text-ink-soft tabular-nums">
          当前区号{selectedRow && ` +${selectedRow.dial}`}
        </p>
      </div>
    </BottomSheet>
  )
}

/**
 * Text in the search replaces the two lists by one of results, taken from all rows. Spaces alone
 * do not count as a search: "  " still gives the popular and the remaining regions.
 */
function sectionsOf(rows: readonly CountryRegion[], popularRegions: readonly string[], query: string) {
  const { popular, rest } = splitPopularRegions(rows, popularRegions)
  const sections = query.trim()
    ? [{ title: '搜索结果', regions: searchRegions(rows, query) }]
    : [
        { title: '常用', regions: popular },
        { title: '全部', regions: rest },
      ]
  // Drops headings with nothing below them. A search without a match thus leaves no section at
  // all, and the sheet takes that empty array as its sign to show the "not found" line.
  return sections.filter(({ regions }) => regions.length > 0)
}

interface RegionRowProps {
  region: CountryRegion
  isSelected: boolean
  onClick: () => void
}

/**
 * The choice is told by colour and, for screen readers, by `aria-pressed`.
 */
const RegionRow = ({ region, isSelected, onClick }: RegionRowProps) => (
  <button
    type="button"
    aria-pressed={isSelected}
    className={classNames(
      'flex h-52 w-full items-center justify-between gap-12 rounded-12 px-12 font-body text-16',
      isSelected ? 'bg-cinnabar-soft text-ochre' : 'text-ink',
    )}
    onClick={onClick}
  >
    <span className="truncate">{region.nameZh}</span>
    <span className="font-ui text-15 tabular-nums">+{region.dial}</span>
  </button>
)
