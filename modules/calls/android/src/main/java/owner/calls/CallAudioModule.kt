package owner.calls

import com.opentok.android.AudioDeviceManager
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/**
 * Tells the media service who has the phone's sound. In a call that the system knows of it is the system, which also
 * chooses between earpiece, speaker and headset; in the others the service asks for it, as it does by itself.
 */
class CallAudioModule : Module() {
  private val focus by lazy { AudioDeviceManager(requireNotNull(appContext.reactContext)).audioFocusManager }

  override fun definition() = ModuleDefinition {
    Name("CallAudio")

    Function("begin") { isSystemCall: Boolean ->
      focus?.setRequestAudioFocus(!isSystemCall)
      if (isSystemCall) focus?.audioFocusActivated()
    }

    Function("end") { isSystemCall: Boolean ->
      if (isSystemCall) focus?.audioFocusDeactivated()
    }
  }
}
