package owner.calls;

import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;
import android.telecom.Connection;
import io.wazo.callkeep.Constants;
import io.wazo.callkeep.VoiceConnection;
import io.wazo.callkeep.VoiceConnectionService;

/** Ends a call that rings: its notification's button was pressed, or nobody took it for too long. */
public class Decline extends BroadcastReceiver {
  static final String RING_OUT = "owner.calls.RING_OUT";

  @Override
  public void onReceive(Context context, Intent intent) {
    String uuid = intent.getStringExtra(Constants.EXTRA_CALL_UUID);
    VoiceConnection call = VoiceConnectionService.currentConnections.get(uuid);
    // What rings is no "ringing" one: callkeep leaves it "new" until it is answered.
    if (call == null || call.getState() == Connection.STATE_ACTIVE) return;
    if (RING_OUT.equals(intent.getAction())) call.onDisconnect();
    else call.onReject();
  }
}
