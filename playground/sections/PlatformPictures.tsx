import { useState } from 'react'
import { AVATAR_IMAGE_BASE, assetUrl, defaultShareCoverUrl } from '@/platform/assetUrl.ts'
import { type ShareImageSpec, shareImageSaver } from '@/platform/shareImageSaver.ts'
import { Button } from '@/ui/Button.tsx'

const CARD: ShareImageSpec = {
  width: 500,
  height: 400,
  templateUrl: defaultShareCoverUrl,
  overlayImageUrl: assetUrl(AVATAR_IMAGE_BASE, 'none.png'),
  filename: '分享图.png',
  canvasId: 'playground',
  draw(context, template, overlay) {
    context.drawImage(template, 0, 0, 500, 400)
    if (overlay) context.drawImage(overlay, 380, 280, 100, 100)
  },
}

/** A picture drawn for sharing, whose logo doesn't load, and one whose template is missing. */
export function PlatformPictures() {
  const [preview, setPreview] = useState<string | null>(null)
  const [status, setStatus] = useState('')

  const save = async (spec: ShareImageSpec) => setStatus((await shareImageSaver.save(spec)).status)

  return (
    <div className="flex flex-col gap-12">
      <div className="flex flex-wrap gap-8">
        <Button
          variant="secondary"
          onClick={async () => setPreview(await shareImageSaver.render(CARD))}
          data-testid="pictures.render"
        >
          render
        </Button>
        <Button variant="secondary" onClick={() => save(CARD)} data-testid="pictures.save">
          save
        </Button>
        <Button
          variant="secondary"
          onClick={() => save({ ...CARD, templateUrl: assetUrl(AVATAR_IMAGE_BASE, 'none.png') })}
          data-testid="pictures.broken"
        >
          save without template
        </Button>
      </div>
      {preview && <img src={preview} alt="preview" className="w-250" data-testid="pictures.preview" />}
      <p className="font-ui text-12 text-ink-faint" data-testid="pictures.status">
        {status}
      </p>
    </div>
  )
}
