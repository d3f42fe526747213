import type { ChatController } from '../controller/createChatController.ts'
import { useLateComponent } from './useLateComponent.ts'

/** What is seen while the user speaks; it arrives ahead of the first word. */
export function VoiceLayer({ controller: { useChatPage } }: { controller: ChatController }) {
  const talk = useChatPage(page => page.talk)
  const isVoiceInput = useChatPage(page => page.isVoiceInput)
  const Overlay = useLateComponent(() => import('./VoiceRecorderOverlay.tsx'), isVoiceInput ? talk : null)
  return Overlay && talk !== 'idle' && <Overlay canceling={talk === 'canceling'} />
}
