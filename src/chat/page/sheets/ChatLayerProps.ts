import type { ChatLayer, ChatLayerOf } from '../controller/actions/ChatLayer.ts'
import type { ChatController } from '../controller/createChatController.ts'

export interface ChatLayerProps<Kind extends ChatLayer['kind']> {
  /** Null while it is closed, so that it can leave as it came. */
  layer: ChatLayerOf<Kind> | null
  controller: ChatController
}
