import '@/ui/styles.css'
import { startApp } from './start.ts'

startApp()
