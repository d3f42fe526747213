import { expect, test } from 'vitest'
import { resolveAutoStartIntent } from './autoStartIntent.ts'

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
  [{ autoStart: 'zeshi.start', zeshiWindowDays: '30' }, undefined, 'zeshi::30', '我想挑个好日子。'],
])('%j asks for what it names', (query, label, key, prompt) => {
  expect(resolveAutoStartIntent(query, label)).toMatchObject({ key, prompt })
})

test('the person goes along; what the chat can’t start is no intent', () => {
  expect(resolveAutoStartIntent({ intent: 'bazi', subjectId: ' s1 ' })?.sendOpts).toEqual({
    subjectRef: { subjectId: 's1' },
    ritualLaunchMode: 'bazi',
  })
  expect(resolveAutoStartIntent({ intent: 'constructor' })).toBeNull()
  expect(resolveAutoStartIntent({ subjectId: 's1' })).toBeNull()
})
