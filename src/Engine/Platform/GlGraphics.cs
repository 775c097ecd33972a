using System.Numerics;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>Renders with OpenGL 3.3 into the window, once the window is open.</summary>
/// <param name="size">Initial size of the window. Later it's the last known size.</param>
internal sealed unsafe class GlGraphics(Vector2 size) : IGraphics
{
    /// <summary>Number of buffers. It's large enough that the GPU has finished reading a buffer before it's written again.</summary>
    private const int BufferCount = 6;

    /// <summary>Number of draws after the last change of a texture's pixels until its mipmaps are generated.</summary>
    private const int MipmapDelayDraws = 20;

    /// <summary>Last mipmap level, at a quarter of the size. In smaller levels, the sprites of an atlas page would bleed into each other.</summary>
    private const int LastMipmapLevel = 2;

    private const int PreallocatedPages = 2;

    private readonly GlBuffer[] _buffers = new GlBuffer[BufferCount];
    private readonly Dictionary<(ShaderText Text, bool IsMasked), GlShader> _shaders = [];
    private readonly Dictionary<Texture, uint> _framebuffers = new(ReferenceEqualityComparer.Instance);

    /// <summary>Textures that need new mipmaps, with the number of the draw at which their pixels last changed.</summary>
    private readonly Dictionary<Texture, long> _lastWrites = new(ReferenceEqualityComparer.Instance);

    /// <summary>Atlas pages created in advance. Creating a page is slow, and the game is still loading when the window opens.</summary>
    private readonly Stack<Texture> _freePages = new();

    private bool _hasWindow;
    private long _drawCount;
    private int _nextBuffer;
    private Texture? _target;
    private GlShader? _shader;
    private bool _isClipped;

    public void Initialize()
    {
        _hasWindow = true;
        for (var i = 0; i < BufferCount; i++) _buffers[i] = new GlBuffer();
        // Mirrored sprites show their back faces.
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
        // Raylib ignores a blend mode that it considers set, even if that was for an earlier window. So another mode is set first.
        Rlgl.SetBlendMode(BlendMode.Alpha);
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        for (var i = 0; i < PreallocatedPages; i++) _freePages.Push(CreateClearedTexture(Atlas.PageSize, Atlas.PageSize));
    }

    public Vector2 WindowSize
    {
        get
        {
            // Windows reports size 0 for a minimised window. It will be restored at its old size, and all sprites
            // would be rasterised again for nothing.
            if (_hasWindow && Raylib.GetRenderWidth() is > 0 and var width && Raylib.GetRenderHeight() is > 0 and var height) size = new(width, height);
            return size;
        }
    }

    public GraphicsCard? Card => _hasWindow ? GlCard.Query() : null;

    public Texture CreateTexture(int width, int height) =>
        (width, height) == (Atlas.PageSize, Atlas.PageSize) && _freePages.TryPop(out var page) ? page : CreateClearedTexture(width, height);

    public Texture CreateTexture(int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (pixels.Length < width * height * 4) throw new ArgumentException("too few pixels", nameof(pixels));
        fixed (byte* from = pixels)
        {
            var texture = LoadTexture(width, height, from);
            // Textures that are larger than an atlas page are never drawn small, and need no mipmaps.
            if (Math.Max(width, height) <= Atlas.PageSize) _lastWrites[texture] = _drawCount;
            return texture;
        }
    }

    public void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (pixels.Length < width * height * 4) throw new ArgumentException("too few pixels", nameof(pixels));
        fixed (byte* from = pixels)
            Rlgl.UpdateTexture((uint)texture.Id, x, y, width, height, PixelFormat.UncompressedR8G8B8A8, from);
        Rlgl.TextureParameters((uint)texture.Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        _lastWrites[texture] = _drawCount;
    }

    public void Release(Texture texture)
    {
        _lastWrites.Remove(texture);
        if (_framebuffers.Remove(texture, out var target))
        {
            Rlgl.UnloadFramebuffer(target);
            if (ReferenceEquals(_target, texture)) _target = null;
            Bind(_target);
        }
        Rlgl.UnloadTexture((uint)texture.Id);
    }

    public Texture CreateTarget(int width, int height)
    {
        var texture = CreateTexture(width, height);
        _framebuffers[texture] = CreateFramebuffer(texture);
        Bind(_target);
        return texture;
    }

    public void SetTarget(Texture? target, Color? clear)
    {
        _target = target;
        Bind(target);
        Rlgl.Viewport(0, 0, (int)TargetSize.X, (int)TargetSize.Y);
        if (clear is not { } color) return;
        Unclip();
        var packed = Batch.Pack(color);
        Rlgl.ClearColor((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));
        Rlgl.ClearScreenBuffers();
    }

    public void Draw(ReadOnlySpan<Vertex> vertices, ReadOnlySpan<ushort> indices, ReadOnlySpan<DrawCall> calls, in Matrix3x2 toClip)
    {
        var buffer = _buffers[_nextBuffer];
        _nextBuffer = (_nextBuffer + 1) % BufferCount;
        buffer.Fill(vertices, indices);
        // Textures store the top row first. That includes render targets, so these are drawn upside down.
        var toTarget = _target is null ? toClip : toClip * Matrix3x2.CreateScale(1, -1);
        _shader = null;
        foreach (ref readonly var call in calls)
        {
            Clip(call.Clip, toTarget);
            Use(ShaderOf(call), toTarget);
            _shader!.Set(call);
            buffer.Draw(call.FirstIndex, call.IndexCount);
        }
        Unclip();
        Rlgl.ActiveTextureSlot(0);
        Rlgl.DisableVertexArray();
        Rlgl.DisableShader();
        _drawCount++;
        if (_lastWrites.Count > 0) GenerateNextMipmaps();
    }

    public byte[] Read(Texture? target)
    {
        var (width, height) = target is null ? ((int)WindowSize.X, (int)WindowSize.Y) : (target.Width, target.Height);
        var pixels = target is null
            ? Rlgl.ReadScreenPixels(width, height)
            : (byte*)Rlgl.ReadTexturePixels((uint)target.Id, width, height, PixelFormat.UncompressedR8G8B8A8);
        var copy = new ReadOnlySpan<byte>(pixels, width * height * 4).ToArray();
        Raylib.MemFree(pixels);
        return copy;
    }

    private Texture CreateClearedTexture(int width, int height)
    {
        // Cleared on the GPU, as uploading that many zeros takes long.
        var texture = LoadTexture(width, height, null);
        var framebuffer = CreateFramebuffer(texture);
        Rlgl.EnableFramebuffer(framebuffer);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
        Rlgl.UnloadFramebuffer(framebuffer);
        Bind(_target);
        return texture;
    }

    private static Texture LoadTexture(int width, int height, void* pixels)
    {
        var id = Rlgl.LoadTexture(pixels, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
        return new Texture((int)id, width, height);
    }

    /// <summary>Creates a framebuffer for a texture. Afterwards, the window is bound as the render target, whatever it was before.</summary>
    private static uint CreateFramebuffer(Texture texture)
    {
        var framebuffer = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(framebuffer, (uint)texture.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        return framebuffer;
    }

    private void Bind(Texture? target)
    {
        if (target is null) Rlgl.DisableFramebuffer();
        else Rlgl.EnableFramebuffer(_framebuffers[target]);
    }

    /// <summary>Generates the mipmaps of one texture, so that sprites don't flicker when they're drawn small.</summary>
    private void GenerateNextMipmaps()
    {
        foreach (var (texture, lastWrite) in _lastWrites)
        {
            if (_drawCount - lastWrite < MipmapDelayDraws) continue;
            _lastWrites.Remove(texture);
            int levels;
            Rlgl.GenTextureMipmaps((uint)texture.Id, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, &levels);
            GlMipmaps.SetMaxLevel(texture, LastMipmapLevel);
            Rlgl.TextureParameters((uint)texture.Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
            return;
        }
    }

    private Vector2 TargetSize => _target is null ? WindowSize : new Vector2(_target.Width, _target.Height);

    private GlShader ShaderOf(in DrawCall call)
    {
        var key = (call.Material?.ShaderText ?? ShaderText.Default, call.Mask is not null);
        if (!_shaders.TryGetValue(key, out var shader)) _shaders[key] = shader = GlShader.Compile(key.Item1, key.Item2);
        return shader;
    }

    private void Use(GlShader shader, in Matrix3x2 toTarget)
    {
        if (ReferenceEquals(_shader, shader)) return;
        _shader = shader;
        shader.Begin(toTarget);
    }

    private void Clip(Area? clip, in Matrix3x2 toTarget)
    {
        if (clip is not { } area)
        {
            Unclip();
            return;
        }
        var corner = (Vector2.Transform(area.Min, toTarget) + Vector2.One) / 2 * TargetSize;
        var oppositeCorner = (Vector2.Transform(area.Max, toTarget) + Vector2.One) / 2 * TargetSize;
        var (min, max) = (Vector2.Round(Vector2.Min(corner, oppositeCorner)), Vector2.Round(Vector2.Max(corner, oppositeCorner)));
        if (!_isClipped) Rlgl.EnableScissorTest();
        _isClipped = true;
        Rlgl.Scissor((int)min.X, (int)min.Y, (int)(max.X - min.X), (int)(max.Y - min.Y));
    }

    private void Unclip()
    {
        if (_isClipped) Rlgl.DisableScissorTest();
        _isClipped = false;
    }
}
