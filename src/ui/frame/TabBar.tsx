/*
 * Draws the bottom navigation bar and carries out its taps. A tap goes from the button to openTab,
 * which asks tabAction what to do and then tells routeNavigator. The decision is kept apart from
 * the navigation, so it can be tested without a router. The bar holds no state: the active tab
 * comes in as a prop.
 */
import { routeNavigator } from '@/platform/routeNavigator.ts'
import { ASK_PAGE_PATH, CHAT_PAGE_PATH, HOME_PAGE_PATH } from '@/shared/pagePaths.ts'
import { classNames } from '../classNames.ts'
import { Icon } from '../Icon.tsx'

/**
 * The buttons stand in this order. The literal keys also form TabKey.
 */
export const TAB_ITEMS = [
  { key: 'home', label: '首页', icon: 'house', path: HOME_PAGE_PATH },
  { key: 'mingtu', label: '明途', icon: 'message-circle', path: CHAT_PAGE_PATH },
  { key: 'ask', label: '问事', icon: 'compass', path: ASK_PAGE_PATH },
] as const

type TabKey = (typeof TAB_ITEMS)[number]['key']

type TabAction =
  | { action: 'push'; path: string; params: { prevTab: TabKey } }
  | { action: 'switchTab'; tab: TabKey; path: string }
  | { action: 'none' }

/**
 * Holds only the tabs that replace the current page. A further tab in TAB_ITEMS does not compile
 * in tabAction until it has a path here.
 */
const TAB_PATHS = { home: HOME_PAGE_PATH, ask: ASK_PAGE_PATH }

/** The chat opens above the current tab; the other tabs take its place. */
export function tabAction(current: TabKey, target: TabKey): TabAction {
  // Must come before the comparison below: from "mingtu" to "mingtu" still pushes a chat, with
  // prevTab "mingtu". It also narrows target to the keys of TAB_PATHS.
  if (target === 'mingtu') return { action: 'push', path: CHAT_PAGE_PATH, params: { prevTab: current } }
  if (target === current) return { action: 'none' }
  return { action: 'switchTab', tab: target, path: TAB_PATHS[target] }
}

function openTab(current: TabKey, target: TabKey) {
  const next = tabAction(current, target)
  if (next.action === 'push') routeNavigator.push(next.path, next.params)
  // An action of "none" matches neither condition, so tapping the open tab does nothing.
  if (next.action === 'switchTab') routeNavigator.replace(next.path)
}

/** Makes way for the phone's keyboard. */
export const TabBar = ({ active }: { active: TabKey }) => (
  <nav className="tv-tabbar [@media(max-height:640px)]:in-[:has(textarea:focus)]:hidden fixed inset-x-20 mx-auto max-w-[480px] bottom-[calc(env(safe-area-inset-bottom,0px)+19*var(--spacing))] z-40 flex rounded-54 border border-glass-nav-edge bg-glass-nav p-4 shadow-nav [backdrop-filter:var(--blur-nav)]">
    {TAB_ITEMS.map(({ key, label, icon }) => {
      const isActive = key === active
      return (
        <button
          type="button"
          key={key}
          aria-current={isActive ? 'page' : undefined}
          className={classNames(
            'tv-tabbar-item flex flex-1 flex-col items-center gap-4 py-8 font-ui transition-colors duration-200',
            isActive ? 'rounded-54 bg-ochre/4 text-ochre' : 'rounded-10 bg-transparent text-ink-warm-42',
          )}
          onClick={() => openTab(active, key)}
        >
          <div
            className={classNames(
              'flex size-24 items-center justify-center transition-opacity duration-200',
              !isActive && 'opacity-40',
            )}
          >
            <Icon name={icon} color={isActive ? 'ochre' : 'ink-warm'} size={20} strokeWidth={1.7} />
          </div>
          <span className="text-11 leading-none">{label}</span>
        </button>
      )
    })}
  </nav>
)
