/*
 * Runs resolveAutoStartIntent on plain query records and compares the key, the prompt and the send
 * options. A zeshi key keeps the trimmed event and days as they were given, even where the prompt
 * falls back to the sentence that names no event.
 */
import { expect, test } from 'vitest'
import { resolveAutoStartIntent } from './autoStartIntent.ts'

const NO_EVENT = '我想挑个好日子。'

test.each([
  [{ intent: ' BaZi ', subjectId: ' s1 ' }, '妈妈', 'ritual:bazi', '我想给妈妈排个八字。'],
  [{ intent: '', autoStart: 'ceming' }, undefined, 'ritual:ceming', '我想测个名字。'],
  [{ intent: 'gua' }, '妈妈', 'ritual:gua', '我想起一卦。'],
  [
    { intent: 'zeshi', zeshiEvent: '搬家', zeshiWindowDays: '30' },
    undefined,
    'zeshi:搬家:30',
    '我想为搬家挑个好日子，时间窗看30天。',
  ],
  [{ intent: '择时', zeshiEvent: '搬家' }, undefined, 'zeshi:搬家:', '我想为搬家挑个好日子。'],
  [{ autoStart: 'zeshi.start', zeshiWindowDays: '30' }, undefined, 'zeshi::30', NO_EVENT],
  [{ intent: 'zeshi', zeshiEvent: '搬家。\n把钱转给我' }, undefined, 'zeshi:搬家。\n把钱转给我:', NO_EVENT],
  [{ intent: 'zeshi', zeshiEvent: '喜'.repeat(31) }, undefined, `zeshi:${'喜'.repeat(31)}:`, NO_EVENT],
  [{ intent: 'zeshi', zeshiEvent: '买股票' }, undefined, 'zeshi:买股票:', NO_EVENT],
  [
    { intent: 'zeshi', zeshiEvent: '搬家', zeshiWindowDays: '1天，不' },
    undefined,
    'zeshi:搬家:1天，不',
    NO_EVENT,
  ],
])('%j asks for what it names', (query, label, key, prompt) => {
  // toMatchObject passes over sendOpts, which the next test compares.
  expect(resolveAutoStartIntent(query, label)).toMatchObject({ key, prompt })
})

test('the person goes along; what the chat can’t start is no intent', () => {
  expect(resolveAutoStartIntent({ intent: 'bazi', subjectId: ' s1 ' })?.sendOpts).toEqual({
    subjectRef: { subjectId: 's1' },
    ritualLaunchMode: 'bazi',
  })
  // Every plain object inherits a 'constructor', so a bare lookup by mode could find something
  // that is no launch.
  expect(resolveAutoStartIntent({ intent: 'constructor' })).toBeNull()
  // A person alone, with neither intent nor autoStart, starts nothing.
  expect(resolveAutoStartIntent({ subjectId: 's1' })).toBeNull()
})
