/** Photos of the chat, as the address lists them. */
export const parsePhotoFileIds = (list = '') => list.split(/,|%2c/i).filter(Boolean)
