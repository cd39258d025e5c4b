package owner.calls;

import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;
import android.telecom.Connection;
import io.wazo.callkeep.Constants;
import io.wazo.callkeep.VoiceConnectionService;

/** Declines a call that rings: its notification's button was pressed, or nobody took it for too long. */
public class Decline extends BroadcastReceiver {
  @Override
  public void onReceive(Context context, Intent intent) {
    Connection call = VoiceConnectionService.getConnection(intent.getStringExtra(Constants.EXTRA_CALL_UUID));
    if (call != null && call.getState() == Connection.STATE_RINGING) call.onReject();
  }
}
