package owner.calls

import android.content.Context
import android.os.PowerManager
import com.opentok.android.AudioDeviceManager
import expo.modules.kotlin.modules.Module
import expo.modules.kotlin.modules.ModuleDefinition

/**
 * Tells the media service who has the phone's sound. In a call that the system knows of it is the system, which also
 * chooses between earpiece, speaker and headset; in the others the service asks for it, as it does by itself.
 */
class CallAudioModule : Module() {
  private val context: Context
    get() = requireNotNull(appContext.reactContext)

  private val focus by lazy { AudioDeviceManager(context).audioFocusManager }

  /** During a call the screen is off at the ear, where the cheek would press "End Call". */
  private val offAtEar by lazy {
    val power = context.getSystemService(Context.POWER_SERVICE) as PowerManager
    power.newWakeLock(PowerManager.PROXIMITY_SCREEN_OFF_WAKE_LOCK, "owner:call").apply { setReferenceCounted(false) }
  }

  override fun definition() = ModuleDefinition {
    Name("CallAudio")

    Function("begin") { isSystemCall: Boolean ->
      focus?.setRequestAudioFocus(!isSystemCall)
      if (isSystemCall) focus?.audioFocusActivated()
      offAtEar.acquire()
    }

    Function("end") { isSystemCall: Boolean ->
      // The other side may hang up first: the cheek presses nothing of what shows then either.
      offAtEar.release(PowerManager.RELEASE_FLAG_WAIT_FOR_NO_PROXIMITY)
      if (isSystemCall) focus?.audioFocusDeactivated()
    }
  }
}
