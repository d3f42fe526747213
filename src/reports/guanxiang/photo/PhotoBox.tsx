import { type ReactNode, useState } from 'react'
import { classNames } from '@/ui/classNames.ts'
import { testIdProps } from '@/ui/testIdProps.ts'

/** How phones take them. */
const USUAL_ASPECT = 3 / 4

/** Null until it is known: its place stays free. Absent where there is no photo. */
export type PhotoUrl = string | null | undefined

interface PhotoBoxProps {
  photoUrl: string | null
  alt: string
  children?: ReactNode
}

/** As large as the photo, so that what stands on it counts in percent of the photo. */
export function PhotoBox({ photoUrl, alt, children }: PhotoBoxProps) {
  const [aspectRatio, setAspectRatio] = useState<number | null>(null)
  const isLoaded = aspectRatio !== null
  return (
    <div
      className={classNames(
        '@container-[size] group relative isolate w-full select-none overflow-clip rounded-16 font-ui',
        !isLoaded && 'bg-[radial-gradient(#d8cebe,#b7a892,#8f7f68)]',
      )}
      data-loaded={isLoaded || undefined}
      style={{ aspectRatio: aspectRatio ?? USUAL_ASPECT }}
      {...testIdProps('guanxiang.report.canvas')}
    >
      <img
        className={classNames(
          'absolute inset-0 -z-10 size-full object-contain transition-opacity duration-200',
          !isLoaded && 'opacity-0',
        )}
        src={photoUrl ?? undefined}
        alt={alt}
        draggable={false}
        onLoad={({ currentTarget: { naturalWidth, naturalHeight } }) =>
          setAspectRatio(naturalWidth && naturalHeight ? naturalWidth / naturalHeight : USUAL_ASPECT)
        }
      />
      {children}
    </div>
  )
}

/** Stamped on a corner of the photo. */
export const KindTag = ({ children }: { children: string }) => (
  <span
    className="absolute top-0 left-0 z-20 rounded-br-8 bg-[#872922] py-6 pr-9 pl-11 font-brush text-13 text-on-fill leading-none tracking-[0.12em]"
    {...testIdProps('guanxiang.report.canvas.fc-tag')}
  >
    {children}
  </span>
)

/** What the whole photo says, across its foot. */
export const SummaryBand = ({ text }: { text: string }) => (
  <div
    className="pointer-events-none absolute inset-x-0 bottom-0 bg-linear-to-b from-transparent to-[rgba(16,12,8,0.86)] px-16 pt-44 pb-14 font-brush text-on-fill"
    {...testIdProps('guanxiang.report.canvas.fc-one')}
  >
    <p className="mb-4 text-11 text-[#e5c07a] leading-normal tracking-[0.08em]">一句话总评</p>
    <p className="whitespace-pre-line text-pretty text-17 leading-[1.5]">{text}</p>
  </div>
)
