import { useEffect, useState } from 'react'
import { audioPlayer } from '@/platform/audio/audioPlayer.ts'
import { type AudioRecording, audioRecorder } from '@/platform/audio/audioRecorder.ts'
import { chatSounds } from '@/platform/audio/chatSounds.ts'
import { Button } from '@/ui/Button.tsx'

/** Record the microphone, hear the recording, and hear the chat's two sounds. */
export function PlatformAudio() {
  const [events, setEvents] = useState<string[]>([])
  const [recording, setRecording] = useState<AudioRecording | null>(null)
  const note = (event: string) => setEvents(earlier => [...earlier, event])

  useEffect(() => audioPlayer.onEnded(() => setEvents(earlier => [...earlier, 'played'])), [])

  const attempt = (name: string, action: () => Promise<unknown>) => () =>
    action().then(
      () => note(name),
      (failure: Error) => note(failure.message),
    )

  const stop = async () => {
    const result = await audioRecorder.stop()
    setRecording(result)
  }

  return (
    <div className="flex flex-col gap-12" data-testid="audio">
      <div className="flex flex-wrap gap-8">
        <AudioButton name="start" onClick={attempt('recording', audioRecorder.start)} />
        <AudioButton name="stop" onClick={attempt('recorded', stop)} />
        <AudioButton name="cancel" onClick={attempt('cancelled', audioRecorder.cancel)} />
        {recording && (
          <AudioButton name="play" onClick={attempt('playing', () => audioPlayer.play(recording.uri))} />
        )}
      </div>
      <div className="flex flex-wrap gap-8">
        <AudioButton name="voice-send" onClick={() => chatSounds.play('voice-send')} />
        <AudioButton name="message-receive" onClick={() => chatSounds.play('message-receive')} />
      </div>
      {recording && (
        <p className="font-ui text-12 text-ink-soft" data-testid="audio.recording">
          {recording.mimeType}, {recording.durationMs} ms
        </p>
      )}
      <p className="font-ui text-12 text-ink-faint" data-testid="audio.events">
        {events.join(' · ')}
      </p>
    </div>
  )
}

function AudioButton({ name, onClick }: { name: string; onClick(): void }) {
  return (
    <Button variant="secondary" onClick={onClick} data-testid={`audio.${name}`}>
      {name}
    </Button>
  )
}
