import ExpoModulesCore

/// The app as a push has started it. iOS gives it no scene then, in which it would begin otherwise: whoever answers the
/// call on a locked phone would hear nothing. So it begins without one, and the first scene takes over what runs.
public class UnseenApp: ExpoReactDelegateHandler {
  public static var view: UIView?

  public override func createReactRootView(
    reactDelegate: ExpoReactDelegate,
    moduleName: String,
    initialProperties: [AnyHashable: Any]?,
    launchOptions: [UIApplication.LaunchOptionsKey: Any]?
  ) -> UIView? {
    defer { Self.view = nil }
    return Self.view
  }
}
