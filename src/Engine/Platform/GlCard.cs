using System.Runtime.InteropServices;

namespace Eightfold.Engine;

/// <summary>Reads the properties of the GPU from its driver, as the graphics library doesn't expose them.</summary>
internal static unsafe class GlCard
{
    private const int Renderer = 0x1F01, Version = 0x1F02, MaxTextureSize = 0x0D33;

    /// <summary>Library with the OpenGL functions.</summary>
    public static string Driver =>
        OperatingSystem.IsWindows() ? "opengl32" : OperatingSystem.IsMacOS() ? "/System/Library/Frameworks/OpenGL.framework/OpenGL" : "libGL.so.1";

    /// <summary>Returns the properties, or null if the driver doesn't provide them.</summary>
    public static GraphicsCard? Query()
    {
        if (!NativeLibrary.TryLoad(Driver, out var driver)
            || !NativeLibrary.TryGetExport(driver, "glGetString", out var getString)
            || !NativeLibrary.TryGetExport(driver, "glGetIntegerv", out var getInteger))
            return null;
        var size = 0;
        ((delegate* unmanaged<int, int*, void>)getInteger)(MaxTextureSize, &size);
        return new GraphicsCard(Read(Renderer), Read(Version), size);

        string Read(int parameter) => Marshal.PtrToStringUTF8(((delegate* unmanaged<int, nint>)getString)(parameter)) ?? "";
    }
}
