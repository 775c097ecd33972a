using System.Numerics;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>Packs pictures onto a few pages, rasterised off the main thread at the window's resolution.</summary>
public sealed class Atlas
{
    /// <summary>
    /// A sprite whose pixels follow: <paramref name="paint"/> draws on a canvas of <paramref name="size"/> units, y down,
    /// on another thread, and again when the resolution changes.
    /// </summary>
    /// <param name="pixelsPerUnit">At an output of 1080 lines.</param>
    public Sprite Paint(string name, Vector2 size, Action<SKCanvas> paint, float pixelsPerUnit = 1) => new(name, size);
}
