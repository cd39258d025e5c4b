package owner.calls;

import static io.wazo.callkeep.Constants.ACTION_ANSWER_CALL;
import static io.wazo.callkeep.Constants.ACTION_END_CALL;
import static io.wazo.callkeep.Constants.ACTION_ON_SILENCE_INCOMING_CALL;
import static io.wazo.callkeep.Constants.ACTION_SHOW_INCOMING_CALL_UI;
import static io.wazo.callkeep.Constants.EXTRA_CALLER_NAME;
import static io.wazo.callkeep.Constants.EXTRA_CALL_UUID;

import android.app.Activity;
import android.app.Application;
import android.app.Notification;
import android.app.NotificationChannel;
import android.app.NotificationManager;
import android.app.PendingIntent;
import android.content.BroadcastReceiver;
import android.content.Context;
import android.content.Intent;
import android.content.IntentFilter;
import android.media.AudioAttributes;
import android.media.RingtoneManager;
import android.os.Build;
import android.os.Bundle;
import android.telecom.Connection;
import androidx.core.app.NotificationCompat;
import androidx.core.app.Person;
import androidx.localbroadcastmanager.content.LocalBroadcastManager;
import expo.modules.core.interfaces.ApplicationLifecycleListener;
import expo.modules.core.interfaces.Package;
import expo.modules.core.interfaces.ReactActivityLifecycleListener;
import io.wazo.callkeep.VoiceConnectionService;
import java.util.Collections;
import java.util.List;
import java.util.Map;

/** Rings for the calls that callkeep takes; Android shows nothing of calls that an app manages itself. */
public class IncomingCallPackage implements Package {
  private static final String CHANNEL = "calls";
  private static final int NOTIFICATION = 7301;

  private static Activity app;
  /** The call that was answered last, until it ends. */
  private static String talk;

  @Override
  public List<? extends ApplicationLifecycleListener> createApplicationLifecycleListeners(Context context) {
    return Collections.singletonList(
        new ApplicationLifecycleListener() {
          @Override
          public void onCreate(Application application) {
            follow(application);
          }
        });
  }

  @Override
  public List<? extends ReactActivityLifecycleListener> createReactActivityLifecycleListeners(Context context) {
    return Collections.singletonList(
        new ReactActivityLifecycleListener() {
          @Override
          public void onCreate(Activity activity, Bundle state) {
            app = activity;
            showAboveLock(talk);
          }

          @Override
          public void onDestroy(Activity activity) {
            if (app == activity) app = null;
          }
        });
  }

  /** The app shows above the lock screen during an answered call, and at no other time. */
  static void showAboveLock(String call) {
    talk = call;
    if (app != null && Build.VERSION.SDK_INT >= 27) app.setShowWhenLocked(call != null);
  }

  private static void follow(Context context) {
    IntentFilter events = new IntentFilter(ACTION_SHOW_INCOMING_CALL_UI);
    events.addAction(ACTION_ON_SILENCE_INCOMING_CALL);
    events.addAction(ACTION_ANSWER_CALL);
    events.addAction(ACTION_END_CALL);
    LocalBroadcastManager.getInstance(context)
        .registerReceiver(
            new BroadcastReceiver() {
              @Override
              public void onReceive(Context ignored, Intent event) {
                Map<?, ?> call = (Map<?, ?>) event.getSerializableExtra("attributeMap");
                String uuid = String.valueOf(call.get(EXTRA_CALL_UUID));
                // A volume key was pressed: shown again, the notification rings no more.
                boolean isSilenced = ACTION_ON_SILENCE_INCOMING_CALL.equals(event.getAction());
                if (isSilenced || ACTION_SHOW_INCOMING_CALL_UI.equals(event.getAction())) {
                  ring(context, uuid, String.valueOf(call.get(EXTRA_CALLER_NAME)));
                  return;
                }
                // Another call may ring or be talked in meanwhile: it goes on.
                context.getSystemService(NotificationManager.class).cancel(uuid, NOTIFICATION);
                RingActivity.close(uuid);
                Connection connection = VoiceConnectionService.getConnection(uuid);
                if (ACTION_ANSWER_CALL.equals(event.getAction()) && connection != null) {
                  connection.setActive();
                  showAboveLock(uuid);
                } else if (uuid.equals(talk)) {
                  showAboveLock(null);
                }
              }
            },
            events);
  }

  private static void ring(Context context, String uuid, String caller) {
    String name = caller.isEmpty() ? "Intercom" : caller; // Android refuses calls from nobody
    NotificationChannel channel = new NotificationChannel(CHANNEL, "Calls", NotificationManager.IMPORTANCE_HIGH);
    channel.setSound(
        RingtoneManager.getDefaultUri(RingtoneManager.TYPE_RINGTONE),
        new AudioAttributes.Builder().setUsage(AudioAttributes.USAGE_NOTIFICATION_RINGTONE).build());
    channel.enableVibration(true);
    NotificationManager notifications = context.getSystemService(NotificationManager.class);
    notifications.createNotificationChannel(channel);

    Intent show = new Intent(context, RingActivity.class);
    show.addFlags(Intent.FLAG_ACTIVITY_NEW_TASK | Intent.FLAG_ACTIVITY_MULTIPLE_TASK); // one for each call
    show.putExtra(EXTRA_CALL_UUID, uuid).putExtra(EXTRA_CALLER_NAME, name);
    Intent answer = new Intent(show).setAction(ACTION_ANSWER_CALL);
    Intent decline = new Intent(context, Decline.class).putExtra(EXTRA_CALL_UUID, uuid);
    int flags = PendingIntent.FLAG_UPDATE_CURRENT | PendingIntent.FLAG_IMMUTABLE;
    int id = uuid.hashCode(); // Android takes intents that differ in their extras alone for one
    Intent ringOut = new Intent(decline).setAction(Decline.RING_OUT);
    Notification notification =
        new NotificationCompat.Builder(context, CHANNEL)
            .setSmallIcon(context.getResources().getIdentifier("notification_icon", "drawable", context.getPackageName()))
            .setStyle(
                NotificationCompat.CallStyle.forIncomingCall(
                    new Person.Builder().setName(name).setImportant(true).build(),
                    PendingIntent.getBroadcast(context, id, decline, flags),
                    PendingIntent.getActivity(context, id, answer, flags)))
            .setFullScreenIntent(PendingIntent.getActivity(context, id, show, flags), true)
            .setCategory(NotificationCompat.CATEGORY_CALL)
            .setOngoing(true)
            .setOnlyAlertOnce(true)
            .setTimeoutAfter(60_000) // also when the message that the call is over never comes
            .setDeleteIntent(PendingIntent.getBroadcast(context, id, ringOut, flags))
            .build();
    notification.flags |= Notification.FLAG_INSISTENT; // the sound repeats until the call is taken or over
    notifications.notify(uuid, NOTIFICATION, notification);
  }
}
