/*
 * Looks up glTexParameteri in the OpenGL library once, and uses it to cap the mipmap level that
 * sampling may reach. If the library or function can't be found, the texture keeps its limit.
 */
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>Limits the number of mipmap levels of a texture. The graphics library has no function for this.</summary>
internal static unsafe class GlMipmaps
{
    private const uint Texture2D = 0x0DE1;
    private const uint MaxLevel = 0x813D;

    private static readonly delegate* unmanaged<uint, uint, int, void> SetParameter = FindFunction();

    public static void SetMaxLevel(Texture texture, int maxLevel)
    {
        if (SetParameter is null) return;
        // The function changes whichever texture is bound, not one passed to it, so the texture is
        // bound just for the call.
        Rlgl.EnableTexture((uint)texture.Id);
        SetParameter(Texture2D, MaxLevel, maxLevel);
        Rlgl.DisableTexture();
    }

    private static delegate* unmanaged<uint, uint, int, void> FindFunction() =>
        NativeLibrary.TryLoad(GlCard.Driver, out var driver) && NativeLibrary.TryGetExport(driver, "glTexParameteri", out var function)
            ? (delegate* unmanaged<uint, uint, int, void>)function
            : null;
}
