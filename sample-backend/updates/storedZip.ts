/*
 * Builds a zip in memory from a local header with its data, one directory entry and the end
 * record.
 */
import { crc32 } from 'node:zlib'

/** A zip archive of one uncompressed file. */
export function storedZip(name: string, content: string): Buffer {
  const [path, data] = [Buffer.from(name), Buffer.from(content)]
  // Both headers repeat these 26 bytes. The method field stays 0, meaning stored, so both size
  // fields hold `data.length`.
  const shared = Buffer.alloc(26)
  shared.writeUInt16LE(20, 0)
  shared.writeUInt16LE(0x21, 8)
  shared.writeUInt32LE(crc32(data), 10)
  shared.writeUInt32LE(data.length, 14)
  shared.writeUInt32LE(data.length, 18)
  shared.writeUInt16LE(path.length, 22)

  const local = Buffer.concat([Buffer.from('PK\x03\x04'), shared, path, data])
  const entry = Buffer.concat([
    Buffer.from('PK\x01\x02'),
    Buffer.from([20, 0]),
    shared,
    Buffer.alloc(14),
    path,
  ])
  const end = Buffer.alloc(18)
  end.writeUInt16LE(1, 4)
  end.writeUInt16LE(1, 6)
  end.writeUInt32LE(entry.length, 8)
  // The directory starts right behind the local part.
  end.writeUInt32LE(local.length, 12)
  return Buffer.concat([local, entry, Buffer.from('PK\x05\x06'), end])
}
