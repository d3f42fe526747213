import { BRAND_FONTS, type BrandFont } from './fonts.ts'

/** Text keeps the face of its first paint: a font that arrives later never makes it jump. */
export const FONT_DISPLAY = 'optional'

export type FontLoadResult = { family: string; ok: true } | { family: string; ok: false; error: unknown }

export const loadedFontSources = new Set<string>()

export const isStylesheetSource = (url: string) => /\.css(?=$|[?#])/i.test(url)

export function loadFontStylesheet({ family, h5Source }: BrandFont): Promise<void> {
  return new Promise((resolve, reject) => {
    const link = document.createElement('link')
    link.rel = 'stylesheet'
    link.href = h5Source
    link.onload = () => resolve()
    link.onerror = () => reject(new Error(`font stylesheet failed: ${family}`))
    document.head.append(link)
  })
}

export async function injectFontFace({ family, h5Source }: BrandFont): Promise<void> {
  const style = document.createElement('style')
  style.textContent = `@font-face{font-family:"${family}";src:url("${h5Source}") format("woff2");font-weight:400;font-style:normal;font-display:${FONT_DISPLAY}}`
  document.head.append(style)
  // Web views without the font loading API still load the face when text uses it.
  const fontSet: Partial<FontFaceSet> | undefined = document.fonts
  if (!fontSet?.load) return
  const faces = await fontSet.load(`1em "${family}"`)
  if (!faces?.length) throw new Error(`font not loaded: ${family}`)
}

/** Loads a source at most once per run, whether it succeeds or not. */
export async function loadFontOnce(font: BrandFont): Promise<void> {
  if (typeof document === 'undefined' || loadedFontSources.has(font.h5Source)) return
  loadedFontSources.add(font.h5Source)
  await (isStylesheetSource(font.h5Source) ? loadFontStylesheet(font) : injectFontFace(font))
}

export function loadAllFonts(loadOne: (font: BrandFont) => Promise<void>): Promise<FontLoadResult[]> {
  return Promise.all(
    BRAND_FONTS.map(async (font): Promise<FontLoadResult> => {
      try {
        await loadOne(font)
        return { family: font.family, ok: true }
      } catch (error) {
        return { family: font.family, ok: false, error }
      }
    }),
  )
}

/** For text that is about to be drawn; the other fonts come when the app has started. */
export function loadFontAhead(font: BrandFont): void {
  void loadFontOnce(font).catch(() => {})
}

export function loadBrandFonts(): void {
  void loadAllFonts(loadFontOnce)
}
