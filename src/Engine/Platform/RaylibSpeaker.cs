using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>The sound card, as far as there is one. One that is gone, as headphones are or a sound server, is looked for until there is one again.</summary>
public sealed unsafe partial class RaylibSpeaker : ISpeaker
{
    /// <summary>Looks at a card that asks for nothing before it counts as gone.</summary>
    private const int MostLooks = 20;

    private const int GetThread = 186, SendSignal = 234, Continue = 18;

    private static readonly TimeSpan Look = TimeSpan.FromSeconds(0.1), Patience = TimeSpan.FromSeconds(3);

    /// <summary>The library gives its callback nothing to know itself by.</summary>
    private static FillSamples? _fill;

    private static volatile bool _isAsked;
    private static volatile int _thread;

    private readonly ManualResetEvent _end = new(false);
    private readonly Thread _watch;
    private AudioStream _stream;
    private bool _isOpen;

    public RaylibSpeaker() => _watch = new Thread(Watch) { IsBackground = true, Name = "sound card" };

    public bool Start(FillSamples fill)
    {
        HushDriver();
        _fill = fill;
        Open();
        if (_isOpen) _watch.Start();
        else Log.Warning("there is no sound card; the game is silent");
        return _isOpen;
    }

    public void Stop()
    {
        _end.Set();
        _watch.Join(Patience);
        _fill = null;
    }

    private void Open()
    {
        Raylib.InitAudioDevice();
        _isOpen = Raylib.IsAudioDeviceReady();
        if (!_isOpen) return;
        _stream = Raylib.LoadAudioStream(Mixer.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
    }

    private void Close()
    {
        if (!_isOpen) return;
        // Where the sound server of Linux has ended, the library sleeps for good, and closing would wait for it.
        using var listener = OperatingSystem.IsLinux() ? PosixSignalRegistration.Create(PosixSignal.SIGCONT, static _ => { }) : null;
        using var alarm = listener is null ? null : new Timer(static _ => Call(SendSignal, Environment.ProcessId, _thread, Continue), null, Look, Look);
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
    }

    private void Watch()
    {
        var unheard = new float[(int)(Mixer.Rate * Look.TotalSeconds) * 2];
        for (var looks = 0; !_end.WaitOne(Look); looks++)
        {
            if (_isAsked) looks = 0;
            // What plays comes to its end all the same.
            else if (!_isOpen) _fill!(unheard);
            _isAsked = false;
            if (looks < MostLooks) continue;
            Close();
            Open();
            looks = 0;
        }
        Close();
    }

    /// <summary>Where Linux has no sound card, its driver fills the console with its search for one.</summary>
    private static void HushDriver()
    {
        if (!NativeLibrary.TryLoad("libasound.so.2", out var driver) || !NativeLibrary.TryGetExport(driver, "snd_lib_error_set_handler", out var listen))
            return;
        ((delegate* unmanaged[Cdecl]<delegate* unmanaged[Cdecl]<byte*, int, byte*, int, byte*, void>, int>)listen)(&Ignore);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Ignore(byte* file, int line, byte* function, int error, byte* text) { }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(void* buffer, uint frames)
    {
        _isAsked = true;
        if (OperatingSystem.IsLinux()) _thread = (int)Call(GetThread, 0, 0, 0);
        _fill?.Invoke(new Span<float>(buffer, (int)frames * 2));
    }

    [LibraryImport("libc", EntryPoint = "syscall")]
    private static partial nint Call(nint what, nint first, nint second, nint third);
}
