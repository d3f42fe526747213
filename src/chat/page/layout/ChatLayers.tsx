/*
 * Mounts one slot per kind of menu or sheet above the conversation. Each slot watches the page's
 * single `layer` value and wakes only for its own kind, so at most one of them has a layer to show
 * at a time. The fullscreen card stands apart: it follows an id in the chat store.
 */
import type { ComponentType } from 'react'
import { useChatStore } from '@/chat/engine/useChatStore.ts'
import { NETWORK_NOTICE_TEXT } from '@/platform/networkNotice.ts'
import { tellMissingCode } from '@/platform/tellMissingCode.ts'
import type { ChatLayer, ChatLayerOf } from '../controller/actions/ChatLayer.ts'
import type { ChatController } from '../controller/createChatController.ts'
import type { ChatLayerProps } from '../sheets/ChatLayerProps.ts'
import { useLateComponent } from './useLateComponent.ts'

/** Menus and sheets above the conversation; the code of each comes with its first use. */
export const ChatLayers = ({ controller }: { controller: ChatController }) => (
  <>
    <FullscreenCardLayer />
    <LateLayer kind="menu" load={loadMenu} controller={controller} />
    <LateLayer kind="feedback" load={loadFeedback} controller={controller} />
    <LateLayer kind="rating" load={loadRating} controller={controller} />
    <LateLayer kind="reports" load={loadReports} controller={controller} />
    <LateLayer kind="scenario" load={loadScenario} controller={controller} />
  </>
)

/**
 * Dynamic imports let a bundler keep each sheet in a chunk of its own. ChatLayers reads these
 * constants only when it renders, so they may stand below it.
 */
const loadMenu = () => import('../sheets/BubbleMenu.tsx')
const loadFeedback = () => import('../sheets/FeedbackSheet.tsx')
const loadRating = () => import('../sheets/RateSheet.tsx')
const loadReports = () => import('../sheets/SelectReportSheet.tsx')
const loadScenario = () => import('../scenarios/ScenarioSheet.tsx')

interface LateLayerProps<Kind extends ChatLayer['kind']> {
  kind: Kind
  /**
   * `Kind` ties the loaded component to the layer it will receive; a loader for another kind's
   * sheet fails the type check.
   */
  load: () => Promise<{ default: ComponentType<ChatLayerProps<Kind>> }>
  controller: ChatController
}

function LateLayer<Kind extends ChatLayer['kind']>({ kind, load, controller }: LateLayerProps<Kind>) {
  // The cast is needed because comparing with a generic `kind` doesn't narrow the union.
  const layer = controller.useChatPage(page =>
    page.layer?.kind === kind ? (page.layer as ChatLayerOf<Kind>) : null,
  )
  // The callback closes the layer before it tells the user, so page state doesn't go on holding a
  // layer that isn't drawn.
  const Layer = useLateComponent(load, layer, askedAtMs => {
    controller.messageActions.closeLayer()
    void tellMissingCode(NETWORK_NOTICE_TEXT, askedAtMs)
  })
  return Layer && <Layer layer={layer} controller={controller} />
}

function FullscreenCardLayer() {
  const cardId = useChatStore(chat => chat.fullscreenCardId)
  // The id only says that the sheet is wanted; it isn't passed on as a prop.
  const Sheet = useLateComponent(() => import('../sheets/FullscreenCardSheet.tsx'), cardId)
  return Sheet && <Sheet />
}
