using System.Numerics;

namespace Eightfold.Engine;

/// <summary>
/// Offscreen render targets of a frame. There are two, so that a post-processing pass can draw one into the other. They
/// are created when first needed and kept until the render size changes.
/// </summary>
internal sealed class RenderTargets(IGraphics graphics)
{
    private readonly Texture?[] _textures = new Texture?[2];
    private (int Width, int Height) _size;
    private int _currentIndex;

    /// <summary>Current render target; null for the window.</summary>
    public Texture? Current { get; private set; }

    public void Begin(Vector2 size, bool isNeeded)
    {
        if (_size != ((int)size.X, (int)size.Y)) Release();
        _size = ((int)size.X, (int)size.Y);
        Current = isNeeded ? GetCurrentTexture() : null;
    }

    /// <summary>Makes the other texture the render target, and returns the previous one with the frame so far.</summary>
    public Texture Swap()
    {
        var previous = Current!;
        _currentIndex = 1 - _currentIndex;
        Current = GetCurrentTexture();
        return previous;
    }

    private Texture GetCurrentTexture() => _textures[_currentIndex] ??= graphics.CreateTarget(_size.Width, _size.Height);

    private void Release()
    {
        foreach (var texture in _textures)
            if (texture is not null)
                graphics.Release(texture);
        Array.Clear(_textures);
    }
}
