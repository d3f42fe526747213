/**
 * Shows the product name alone, centred on an otherwise empty page.
 */
export default function ProductNamePage() {
  return (
    <main className="flex min-h-full items-center justify-center bg-paper">
      <h1 className="animate-mask-in font-brush text-40 tracking-[0.2em] text-ink">塔维明途</h1>
    </main>
  )
}
