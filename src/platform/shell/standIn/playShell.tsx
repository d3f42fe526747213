import { createRoot } from 'react-dom/client'
import { StandInPanel } from './StandInPanel.tsx'
import { openStandInMemory } from './standInMemory.ts'
import { type CallOptions, standInPlugins } from './standInPlugins.ts'

type Listener = (event: unknown) => void

/**
 * Takes the place of the phone around the app, below the plugins: everything above runs as on a phone.
 * Must come before the app's first call to a plugin.
 */
export function playShell() {
  const memory = openStandInMemory()
  const { nextBundle, bundle } = memory.current()
  // A start is the moment when a waiting bundle takes over. With none waiting, the present one
  // stays.
  memory.change({ bundle: nextBundle ?? bundle, nextBundle: null, isAppClosed: false })

  const plugins = standInPlugins(memory)
  const listeners = new Map<string, { event: string; listener: Listener }>()
  // The whole state is written to storage at each change, so the list is kept short: the 41st call
  // pushes out the oldest.
  const write = (name: string, options: unknown) =>
    memory.change({ calls: [{ name, options }, ...memory.current().calls].slice(0, 40) })

  Object.assign(window, {
    androidBridge: {},
    Capacitor: {
      PluginHeaders: Object.entries(plugins).map(([name, methods]) => ({
        name,
        methods: [
          ...Object.keys(methods).map(method => ({ name: method, rtype: 'promise' })),
          { name: 'addListener', rtype: 'callback' },
          { name: 'removeListener', rtype: 'callback' },
        ],
      })),
      async nativePromise(plugin: string, method: string, options: CallOptions = {}) {
        // Noted before the method runs, so a call that throws is listed too; being async, the
        // function turns the throw into a rejection.
        write(`${plugin}.${method}`, options)
        return plugins[plugin]?.[method]?.(options)
      },
      nativeCallback(_plugin: string, method: string, options: CallOptions, listener: Listener) {
        const { eventName: event = '', callbackId = crypto.randomUUID() } = options
        if (method === 'addListener') listeners.set(callbackId, { event, listener })
        else listeners.delete(callbackId)
        return callbackId
      },
    },
  })

  function send(event: string, detail: unknown) {
    for (const known of listeners.values()) if (known.event === event) known.listener(detail)
  }

  const host = document.createElement('div')
  document.body.append(host)
  createRoot(host.attachShadow({ mode: 'open' })).render(<StandInPanel memory={memory} send={send} />)
}
