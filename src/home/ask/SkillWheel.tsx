/*
 * Draws the wheel of skills: the nodes in a circle, the selected one at the top, with two
 * decorative rings turning behind them. A tap reports an index; the new sel that comes back
 * changes the rotation, and CSS transitions carry the nodes round. The rings follow kick instead,
 * in opposite directions. While sending, nodes and centre name fade out and go inert, the pictures
 * change to their lit versions and the rings spin fast.
 */
import { type ReactNode, useState } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { noMenuImageClass } from '@/ui/classRecipes.ts'
import { Icon } from '@/ui/Icon.tsx'
import { TaijiSpinner } from '@/ui/TaijiSpinner.tsx'
import { testIdProps } from '@/ui/testIdProps.ts'
import { ASK_SKILLS, askSkill } from './askSkills.ts'
import { INNER_WHEEL_RING, OUTER_WHEEL_RING, WHEEL_CIRCLES, type WheelPicture } from './wheelPictures.ts'
import { NODE_ANGLE, turnWheel } from './wheelTurning.ts'

interface SkillWheelProps {
  sel: number
  kick: number
  sending: boolean
  /** Tells that it can be turned. */
  hint: boolean
  onSelect: (index: number) => void
}

export function SkillWheel({ sel, kick, sending, hint, onSelect }: SkillWheelProps) {
  // Each node stands at rotation plus its index times the node angle. With five skills at 72
  // degrees, sel 2 gives -144: node 2 lands at 0, the top, and node 3 at 72. It is kept in state
  // because the shorter way depends on where the wheel stands now.
  const [rotation, setRotation] = useState(-sel * NODE_ANGLE)
  // Not reduced to one round: from -288 to the first skill it goes on to -360, a turn of 72. Going
  // to 0 would make the transition run 288 degrees back.
  const turned = turnWheel(rotation, sel)
  // Setting state while rendering makes React render again at once, before the children. The
  // comparison ends this, as long as turnWheel returns a rotation that already fits sel unchanged.
  if (turned !== rotation) setRotation(turned)

  return (
    <div
      className={classNames('relative mx-auto mt-18 mb-4 size-272', sending && 'z-[51]')}
      {...testIdProps('ask.wheel')}
    >
      <RingPicture picture={WHEEL_CIRCLES} isLit={sending} />
      <TurningRing
        picture={OUTER_WHEEL_RING}
        push={45 * kick}
        isLit={sending}
        drift="animate-[tv-turn_110s_linear_infinite]"
        spin="animate-[tv-turn_1.2s_linear_infinite]"
      />
      <TurningRing
        picture={INNER_WHEEL_RING}
        push={-45 * kick}
        isLit={sending}
        drift="animate-[tv-turn_75s_linear_infinite_reverse]"
        spin="animate-[tv-turn_1s_linear_infinite_reverse]"
      />
      <div
        className={classNames(
          'pointer-events-none absolute inset-0 flex items-center justify-center transition-opacity duration-400',
          !sending && 'opacity-0',
        )}
      >
        <TaijiSpinner size={60} spinSeconds={90} className="opacity-90" />
      </div>

      <div className={classNames('transition-opacity duration-250', sending && 'opacity-0')} inert={sending}>
        <div
          className="pointer-events-none absolute inset-0 flex flex-col items-center justify-center gap-8"
          {...testIdProps('ask.wheel.center-name')}
        >
          <span className="h-px w-52 bg-ink-warm/25" />
          <span className="font-bold font-keben text-15 text-ink leading-none tracking-[0.06em]">
            {askSkill(sel).centerName}
          </span>
          <span className="h-px w-52 bg-ink-warm/25" />
        </div>
        {ASK_SKILLS.map(({ icon, centerName }, index) => (
          <WheelNode key={centerName} angle={rotation + index * NODE_ANGLE}>
            <button
              type="button"
              aria-label={centerName}
              aria-pressed={index === sel}
              className={classNames(
                'pointer-events-auto flex size-54 items-center justify-center rounded-full border bg-paper-bright transition-[box-shadow] duration-300',
                index === sel
                  ? 'border-glass-node-edge-sel bg-glass-node-sel shadow-node-sel'
                  : 'border-glass-node-edge bg-glass-node shadow-node-idle',
              )}
              onClick={() => onSelect(index)}
              {...testIdProps(`ask.wheel.node.${index}`)}
            >
              <Icon name={icon} size={24} />
            </button>
          </WheelNode>
        ))}
      </div>
      {hint && !sending && <TurnHint />}
    </div>
  )
}

/**
 * Shared by a node's outer turn and its inner counter-turn. Both must have the same duration and
 * easing, or the icons would tilt on the way. Each outer layer covers the whole wheel, so it
 * ignores the pointer and only the buttons take it back.
 */
const TURN = 'transition-transform duration-700 ease-[cubic-bezier(.22,1,.36,1)]'

/** Keeps its content upright while it goes round. */
const WheelNode = ({ angle, children }: { angle: number; children: ReactNode }) => (
  <div
    className={`pointer-events-none absolute inset-0 ${TURN}`}
    style={{ transform: `rotate(${angle}deg)` }}
  >
    {/* Its centre lies 113 from the wheel's. */}
    <div className={`absolute -top-4 left-109 ${TURN}`} style={{ transform: `rotate(${-angle}deg)` }}>
      {children}
    </div>
  </div>
)

interface TurningRingProps {
  picture: WheelPicture
  /** Degrees by which the taps have turned it. */
  push: number
  /**
   * Adds the fast spin and fades over to the lit picture; the drift goes on underneath.
   */
  isLit: boolean
  /** Its slow turn, which never ends. */
  drift: string
  /** Its turn while the question is sent off. */
  spin: string
}

/**
 * Three nested elements, one for each motion. An element has a single transform, so push, spin and
 * drift on the same one would override each other; nested, they add up.
 */
const TurningRing = ({ picture, push, isLit, drift, spin }: TurningRingProps) => (
  <div
    className="pointer-events-none absolute inset-0 transition-transform duration-900 ease-[cubic-bezier(.22,.8,.3,1)]"
    style={{ transform: `rotate(${push}deg)` }}
  >
    <div className={classNames('size-full', isLit && spin)}>
      <div className={`relative size-full ${drift}`}>
        <RingPicture picture={picture} isLit={isLit} />
      </div>
    </div>
  </div>
)

/**
 * Both pictures stay mounted and only their opacity changes, which is what lets them cross-fade.
 */
const RingPicture = ({ picture, isLit }: { picture: WheelPicture; isLit: boolean }) => (
  <>
    <img src={picture.ink} alt="" className={ringClass(!isLit)} />
    <img
      src={picture.lit}
      alt=""
      className={`${ringClass(isLit)} [filter:drop-shadow(0_0_3px_rgb(255_255_255/0.7))]`}
    />
  </>
)

const ringClass = (isShown: boolean) =>
  noMenuImageClass(
    `pointer-events-none absolute inset-0 size-full transition-opacity duration-250 ${isShown ? '' : 'opacity-0'}`,
  )

/**
 * Stands over the node one step clockwise from the top: the wheel's centre is at 136 and 136 + 113
 * × sin 72° is about 243.47. It ignores the pointer, so it can't catch taps meant for a node.
 */
const TurnHint = () => (
  <div
    className="pointer-events-none absolute top-42 left-[calc(243.47*var(--spacing))]"
    {...testIdProps('ask.wheel.hint')}
  >
    <div className="tv-float [--tv-float-by:-3px] [--tv-float-time:2.4s]">
      <div className="flex -translate-x-1/2 flex-col items-center">
        <span className="whitespace-nowrap rounded-full bg-ink-warm-70 px-10 py-5 font-ui text-11 text-white leading-none">
          点击切换
        </span>
        <span className="border-x-4 border-x-transparent border-t-5 border-t-ink-warm-70" />
      </div>
    </div>
  </div>
)
