using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>The sound card, as far as there is one.</summary>
public sealed unsafe class RaylibSpeaker : ISpeaker
{
    /// <summary>The library gives its callback nothing to know itself by.</summary>
    private static FillSamples? _fill;

    private AudioStream _stream;

    public bool Start(FillSamples fill)
    {
        HushDriver();
        Raylib.InitAudioDevice();
        if (!Raylib.IsAudioDeviceReady())
        {
            Log.Warning("there is no sound card; the game is silent");
            return false;
        }
        _fill = fill;
        _stream = Raylib.LoadAudioStream(Mixer.Rate, 32, 2);
        Raylib.SetAudioStreamCallback(_stream, &Fill);
        Raylib.PlayAudioStream(_stream);
        return true;
    }

    public void Stop()
    {
        Raylib.UnloadAudioStream(_stream);
        Raylib.CloseAudioDevice();
        _fill = null;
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
    private static void Fill(void* buffer, uint frames) => _fill!(new Span<float>(buffer, (int)frames * 2));
}
