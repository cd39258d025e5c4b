import AVFoundation
import CallKit
import ExpoModulesCore
import UIKit

/// What the media service's manager of the phone's sound can do. It is found by its name: linked here as well, the
/// service might be in the app twice.
@objc private protocol AudioSessionManager {
  func enableCallingServicesMode()
  func audioSessionDidActivate(_ session: AVAudioSession)
  func audioSessionDidDeactivate(_ session: AVAudioSession)
}

/// Tells the media service when it may use the phone's sound. The system gives it to the calls that it knows of; for
/// the others it is taken here.
public class CallAudioModule: Module {
  private lazy var manager: AnyObject? = {
    let devices = NSClassFromString("OTAudioDeviceManager") as AnyObject?
    let manager = devices?.perform(NSSelectorFromString("currentAudioSessionManager"))?.takeUnretainedValue()
    // From now on the service leaves it to this module.
    manager?.enableCallingServicesMode?()
    return manager
  }()

  public func definition() -> ModuleDefinition {
    Name("CallAudio")

    OnCreate {
      DispatchQueue.main.async { _ = self.manager }
    }

    Function("begin") { (isSystemCall: Bool) in
      let session = AVAudioSession.sharedInstance()
      if !isSystemCall {
        try session.setCategory(.playAndRecord, mode: .voiceChat, options: .allowBluetooth)
        try session.setActive(true)
      }
      self.manager?.audioSessionDidActivate?(session)
      self.turnOffAtEar(true)
    }

    Function("end") { (isSystemCall: Bool) in
      self.turnOffAtEar(false)
      let session = AVAudioSession.sharedInstance()
      self.manager?.audioSessionDidDeactivate?(session)
      // A call that was taken on the system's screen meanwhile has the sound now.
      if isSystemCall || CXCallObserver().calls.contains(where: { !$0.hasEnded }) { return }
      // iOS complains while the service still winds up, and does it all the same.
      try? session.setActive(false, options: .notifyOthersOnDeactivation)
    }
  }

  /// During a call the screen is off at the ear, where the cheek would press "End Call".
  private func turnOffAtEar(_ isOn: Bool) {
    DispatchQueue.main.async { UIDevice.current.isProximityMonitoringEnabled = isOn }
  }
}
