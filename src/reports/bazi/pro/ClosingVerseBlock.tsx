/*
 * Splits the closing paragraphs into prose and at most one verse, and draws the verse in a frame
 * below the prose.
 */
import { findVerseParagraph, verseLines } from '@/reports/kit/verse.ts'
import { ProParagraphs } from './ProParagraphs.tsx'

/** The last words; a verse among them comes last of all. */
export function ClosingVerseBlock({ arr }: { arr: readonly string[] }) {
  const paragraphs = arr.filter(text => text.trim())
  const verse = findVerseParagraph(paragraphs)
  // The verse is taken out by position, so an equal paragraph elsewhere stays in the prose.
  // Without a verse this is -1, which matches no index, and everything stays.
  const verseAt = paragraphs.indexOf(verse)
  const prose = paragraphs.filter((_, index) => index !== verseAt)
  return (
    <>
      {prose.length > 0 && <ProParagraphs arr={prose} />}
      {verse && (
        <div className="mt-8 border-4 border-hair border-double bg-paper-bright px-16 py-24 text-center font-brush text-18 leading-[2.1] tracking-[0.12em]">
          {verseLines(verse).map((line, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: a line may come twice
            <p key={index} className="text-balance pl-[0.12em]">
              {line}
            </p>
          ))}
        </div>
      )}
    </>
  )
}
