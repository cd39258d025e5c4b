import ExpoModulesCore
import WebKit

/// What the pages inside the app have kept on the phone, such as that somebody is signed in there.
public class WebDataModule: Module {
  public func definition() -> ModuleDefinition {
    Name("WebData")

    AsyncFunction("forget") { (promise: Promise) in
      HTTPCookieStorage.shared.removeCookies(since: .distantPast)
      let all = WKWebsiteDataStore.allWebsiteDataTypes()
      WKWebsiteDataStore.default().removeData(ofTypes: all, modifiedSince: .distantPast) { promise.resolve() }
    }.runOnQueue(.main)
  }
}
