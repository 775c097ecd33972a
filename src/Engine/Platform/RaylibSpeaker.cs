using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>
/// Audio output device, if there is one. If the device disappears, for example when headphones are unplugged, it's
/// reopened as soon as one is available again.
/// </summary>
public sealed unsafe partial class RaylibSpeaker : ISpeaker
{
    /// <summary>Number of checks without a request for samples after which the device counts as lost.</summary>
    private const int MaxSilentChecks = 20;

    private const int GetThreadIdCall = 186, SendSignalCall = 234, ContinueSignal = 18;

    private static readonly TimeSpan CheckInterval = TimeSpan.FromSeconds(0.1), StopTimeout = TimeSpan.FromSeconds(3);

    /// <summary>Static, as the library passes no context to its callback.</summary>
    private static FillSamples? _fill;

    private static volatile bool _hasRequestedSamples;
    private static volatile int _audioThreadId;

    private readonly ManualResetEvent _stopRequested = new(false);
    private readonly Thread _watchdog;
    private AudioStream _stream;
    private bool _isOpen;

    public RaylibSpeaker() => _watchdog = new Thread(WatchDevice) { IsBackground = true, Name = "sound card" };

    public bool Start(FillSamples fill)
    {
        SilenceDriver();
        _fill = fill;
        Open();
        if (_isOpen) _watchdog.Start();
        else Log.Warning("no audio device found; the game is silent");
        return _isOpen;
    }

    public void Stop()
    {
        _stopRequested.Set();
        _watchdog.Join(StopTimeout);
        _fill = null;
    }

    private void Open()
    {
        Raylib.InitAudioDevice();
        _isOpen = Raylib.IsAudioDeviceReady();
        if (!_isOpen) return;
        _stream = Raylib.LoadAudioStream(Mixer.SampleRate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
    }

    private void Close()
    {
        if (!_isOpen) return;
        // When the sound server of Linux has ended, the library's thread sleeps forever, and closing would wait for it. The signal wakes it up.
        using var listener = OperatingSystem.IsLinux() ? PosixSignalRegistration.Create(PosixSignal.SIGCONT, static _ => { }) : null;
        using var wakeUpTimer = listener is null
            ? null
            : new Timer(static _ => SystemCall(SendSignalCall, Environment.ProcessId, _audioThreadId, ContinueSignal), null, CheckInterval, CheckInterval);
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
    }

    private void WatchDevice()
    {
        var discardedSamples = new float[(int)(Mixer.SampleRate * CheckInterval.TotalSeconds) * 2];
        for (var silentChecks = 0; !_stopRequested.WaitOne(CheckInterval); silentChecks++)
        {
            if (_hasRequestedSamples) silentChecks = 0;
            // Without a device, the samples are discarded. This way, sounds still end at the right time.
            else if (!_isOpen) _fill!(discardedSamples);
            _hasRequestedSamples = false;
            if (silentChecks < MaxSilentChecks) continue;
            Close();
            Open();
            silentChecks = 0;
        }
        Close();
    }

    /// <summary>Silences the audio driver of Linux, which fills the console with error messages if there is no sound card.</summary>
    private static void SilenceDriver()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var driver)
            || !NativeLibrary.TryGetExport(driver, "snd_lib_error_set_handler", out var setErrorHandler))
            return;
        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)setErrorHandler)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* text) { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames)
    {
        _hasRequestedSamples = true;
        if (OperatingSystem.IsLinux()) _audioThreadId = (int)SystemCall(GetThreadIdCall, 0, 0, 0);
        _fill?.Invoke(new Span<float>(buffer, (int)frames * 2));
    }

    [LibraryImport("libc", EntryPoint = "syscall")]
    private static partial nint SystemCall(nint number, nint first, nint second, nint third);
}
