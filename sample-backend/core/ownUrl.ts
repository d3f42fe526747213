import type { Context } from 'hono'

/** The address of something that this server holds, as the caller reaches it. */
export const ownUrl = (c: Context, path: string) => new URL(c.req.url).origin + path

export const fileUrl = (c: Context, id: string) => ownUrl(c, `/files/${id}`)
