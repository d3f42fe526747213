import { albumPermission } from './albumPermission.ts'
import { audioPlayer } from './audio/audioPlayer.ts'
import { audioRecorder } from './audio/audioRecorder.ts'
import { chatSounds } from './audio/chatSounds.ts'
import { authChannel } from './authChannel.ts'
import { chatStream } from './chatStream/chatStream.ts'
import { currentAuthRedirectPath } from './currentAuthRedirectPath.ts'
import { httpClient } from './http/httpClient.ts'
import { kvStore } from './kvStore.ts'
import { linkOpener } from './linkOpener.ts'
import { mallLauncher } from './mallLauncher.ts'
import { notifier } from './notifier.ts'
import { reportCoverRenderer } from './reportCoverRenderer.ts'
import { reportPdfDownloader } from './reportPdfDownloader.ts'
import { routeNavigator } from './routeNavigator.ts'
import { shareImageSaver } from './shareImageSaver.ts'
import { avatarUploader } from './upload/avatarUploader.ts'
import { uploader } from './upload/uploader.ts'

/** All the ways in which features reach the platform. Import the single slot where one is enough. */
export const adapters = Object.freeze({
  albumPermission,
  audioPlayer,
  audioRecorder,
  authChannel,
  avatarUploader,
  chatSounds,
  chatStream,
  currentAuthRedirectPath,
  httpClient,
  kvStore,
  linkOpener,
  mallLauncher,
  notifier,
  reportCoverRenderer,
  reportPdfDownloader,
  routeNavigator,
  shareImageSaver,
  uploader,
})
