import { usePage } from './PageContext.ts'

/** The query of the page's own address, decoded. It changes when the page rewrites its address. */
export const usePageQuery = (): Readonly<Record<string, string>> => usePage().query
