package owner.calls;

import static io.wazo.callkeep.Constants.ACTION_ANSWER_CALL;
import static io.wazo.callkeep.Constants.EXTRA_CALLER_NAME;
import static io.wazo.callkeep.Constants.EXTRA_CALL_UUID;

import android.app.Activity;
import android.graphics.Color;
import android.graphics.drawable.GradientDrawable;
import android.os.Bundle;
import android.telecom.Connection;
import android.view.Gravity;
import android.widget.Button;
import android.widget.LinearLayout;
import android.widget.Space;
import android.widget.TextView;
import io.wazo.callkeep.VoiceConnectionService;
import java.util.HashMap;
import java.util.Map;

/** The screen of a ringing call, shown while the phone is locked or its screen is off. */
public class RingActivity extends Activity {
  private static final Map<String, RingActivity> shown = new HashMap<>();

  static void close(String uuid) {
    RingActivity page = shown.get(uuid);
    if (page != null) page.finish();
  }

  private String uuid;

  @Override
  protected void onCreate(Bundle state) {
    super.onCreate(state);
    uuid = getIntent().getStringExtra(EXTRA_CALL_UUID);
    Connection call = VoiceConnectionService.getConnection(uuid);
    if (call == null) finish();
    else if (ACTION_ANSWER_CALL.equals(getIntent().getAction())) answer(call);
    else show(call, getIntent().getStringExtra(EXTRA_CALLER_NAME));
  }

  @Override
  protected void onDestroy() {
    shown.remove(uuid, this);
    super.onDestroy();
  }

  private void answer(Connection call) {
    call.onAnswer();
    IncomingCallPackage.showAboveLock(uuid);
    startActivity(getPackageManager().getLaunchIntentForPackage(getPackageName()));
    finish();
  }

  private void show(Connection call, String caller) {
    close(uuid); // its notification was tapped
    shown.put(uuid, this);
    LinearLayout page = new LinearLayout(this);
    page.setOrientation(LinearLayout.VERTICAL);
    page.setGravity(Gravity.CENTER_HORIZONTAL);
    page.setPadding(size(24), size(112), size(24), size(64));
    page.setBackgroundColor(0xFF1B2A36);
    page.addView(text("Incoming call", 16, 0xFFB9C6CF));
    page.addView(text(caller, 32, Color.WHITE));
    page.addView(new Space(this), new LinearLayout.LayoutParams(0, 0, 1));

    LinearLayout answers = new LinearLayout(this);
    answers.addView(button("Decline", 0xFFE84C4F, call::onReject), half());
    answers.addView(button("Answer", 0xFF2A8F57, () -> answer(call)), half());
    page.addView(answers);
    setContentView(page);
  }

  private TextView text(String words, int size, int colour) {
    TextView view = new TextView(this);
    view.setText(words);
    view.setTextSize(size);
    view.setTextColor(colour);
    view.setGravity(Gravity.CENTER);
    return view;
  }

  private Button button(String words, int colour, Runnable act) {
    GradientDrawable ground = new GradientDrawable();
    ground.setColor(colour);
    ground.setCornerRadius(size(32));
    Button button = new Button(this);
    button.setText(words);
    button.setTextSize(18);
    button.setAllCaps(false);
    button.setTextColor(Color.WHITE);
    button.setBackground(ground);
    button.setOnClickListener(view -> act.run());
    return button;
  }

  private LinearLayout.LayoutParams half() {
    LinearLayout.LayoutParams place = new LinearLayout.LayoutParams(0, size(64), 1);
    place.setMargins(size(8), 0, size(8), 0);
    return place;
  }

  private int size(int points) {
    return Math.round(points * getResources().getDisplayMetrics().density);
  }
}
