/**
 * Shows one fixed line; main.tsx loads it for /pages/late/index.
 */
export default function LatePage() {
  return <p>终于到了</p>
}
