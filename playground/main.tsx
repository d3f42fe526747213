import { createRoot } from 'react-dom/client'
import { loadBrandFonts } from '@/ui/tokens/brandFonts.ts'
import { Playground } from './Playground.tsx'
import './styles.css'

loadBrandFonts()
const mount = document.getElementById('app')
if (mount) createRoot(mount).render(<Playground />)
