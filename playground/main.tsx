// First, so that the layers stand in their order before any part brings styles of its own.
import './styles.css'
import { createRoot } from 'react-dom/client'
import { loadBrandFonts } from '@/ui/tokens/brandFonts.ts'
import { Playground } from './Playground.tsx'

loadBrandFonts()
const mount = document.getElementById('app')
if (mount) createRoot(mount).render(<Playground />)
