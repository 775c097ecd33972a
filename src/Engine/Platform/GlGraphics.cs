using System.Numerics;
using System.Runtime.InteropServices;
using Raylib_cs;

namespace Eightfold.Engine;

/// <summary>Draws through OpenGL 3.3 into the window, once there is one.</summary>
/// <param name="size">Of the window that will be opened, and from then on as it was last.</param>
internal sealed unsafe class GlGraphics(Vector2 size) : IGraphics
{
    /// <summary>Enough that none is written while the card may still read it.</summary>
    private const int BufferCount = 6;

    /// <summary>Draws without a new pixel after which a texture gets its smaller copies.</summary>
    private const int Calm = 20;

    /// <summary>A quarter of the size: in smaller ones the pictures of an atlas page would run into each other.</summary>
    private const int SmallestCopy = 2;

    private const int PagesAtFirst = 2;

    private readonly GlBuffer[] _buffers = new GlBuffer[BufferCount];
    private readonly Dictionary<(ShaderText Text, bool IsMasked), GlShader> _shaders = [];
    private readonly Dictionary<Texture, uint> _targets = new(ReferenceEqualityComparer.Instance);
    private readonly Dictionary<Texture, long> _written = new(ReferenceEqualityComparer.Instance);

    /// <summary>The first pages for pictures. Each takes long to make, and the game is still loading when the window opens.</summary>
    private readonly Stack<Texture> _pages = new();

    private bool _hasWindow;
    private long _draws;
    private int _nextBuffer;
    private Texture? _target;
    private GlShader? _shader;
    private bool _isClipped;

    public void Begin()
    {
        _hasWindow = true;
        for (var i = 0; i < BufferCount; i++) _buffers[i] = new GlBuffer();
        // Mirrored pictures are pictures too.
        Rlgl.DisableBackfaceCulling();
        Rlgl.DisableDepthTest();
        Rlgl.EnableColorBlend();
        Rlgl.SetBlendMode(BlendMode.AlphaPremultiply);
        for (var i = 0; i < PagesAtFirst; i++) _pages.Push(MakeTexture(Atlas.PageSize, Atlas.PageSize));
    }

    public Vector2 Size
    {
        get
        {
            // Windows gives a minimised one none: it will come back as it was, and all pictures would be painted anew for that.
            if (_hasWindow && Raylib.GetRenderWidth() is > 0 and var width && Raylib.GetRenderHeight() is > 0 and var height) size = new(width, height);
            return size;
        }
    }

    public GraphicsCard? Card => _hasWindow ? GlCard.Ask() : null;

    public Texture CreateTexture(int width, int height) =>
        (width, height) == (Atlas.PageSize, Atlas.PageSize) && _pages.TryPop(out var page) ? page : MakeTexture(width, height);

    public Texture CreateTexture(int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (pixels.Length < width * height * 4) throw new ArgumentException("too few pixels", nameof(pixels));
        fixed (byte* from = pixels)
        {
            var texture = Load(width, height, from);
            // What is larger than the window is never drawn small.
            if (Math.Max(width, height) <= Atlas.PageSize) _written[texture] = _draws;
            return texture;
        }
    }

    public void Write(Texture texture, int x, int y, int width, int height, ReadOnlySpan<byte> pixels)
    {
        if (pixels.Length < width * height * 4) throw new ArgumentException("too few pixels", nameof(pixels));
        fixed (byte* from = pixels)
            Rlgl.UpdateTexture((uint)texture.Id, x, y, width, height, PixelFormat.UncompressedR8G8B8A8, from);
        Rlgl.TextureParameters((uint)texture.Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        _written[texture] = _draws;
    }

    public void Release(Texture texture)
    {
        _written.Remove(texture);
        if (_targets.Remove(texture, out var target))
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
        _targets[texture] = Frame(texture);
        Bind(_target);
        return texture;
    }

    public void DrawTo(Texture? target, Color? wipe)
    {
        _target = target;
        Bind(target);
        Rlgl.Viewport(0, 0, (int)TargetSize.X, (int)TargetSize.Y);
        if (wipe is not { } color) return;
        Unclip();
        var packed = Batch.Pack(color);
        Rlgl.ClearColor((byte)packed, (byte)(packed >> 8), (byte)(packed >> 16), (byte)(packed >> 24));
        Rlgl.ClearScreenBuffers();
    }

    public void Draw(ReadOnlySpan<Vertex> corners, ReadOnlySpan<ushort> indices, ReadOnlySpan<DrawCall> calls, in Matrix3x2 toClip)
    {
        var buffer = _buffers[_nextBuffer];
        _nextBuffer = (_nextBuffer + 1) % BufferCount;
        buffer.Fill(corners, indices);
        // Pictures are stored top row first, targets included.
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
        _draws++;
        if (_written.Count > 0) ShrinkNext();
    }

    public byte[] Read(Texture? target)
    {
        var (width, height) = target is null ? ((int)Size.X, (int)Size.Y) : (target.Width, target.Height);
        var pixels = target is null
            ? Rlgl.ReadScreenPixels(width, height)
            : (byte*)Rlgl.ReadTexturePixels((uint)target.Id, width, height, PixelFormat.UncompressedR8G8B8A8);
        var copy = new ReadOnlySpan<byte>(pixels, width * height * 4).ToArray();
        Raylib.MemFree(pixels);
        return copy;
    }

    private Texture MakeTexture(int width, int height)
    {
        // Wiped on the card: as many zeros take long to get there.
        var texture = Load(width, height, null);
        var frame = Frame(texture);
        Rlgl.EnableFramebuffer(frame);
        Rlgl.ClearColor(0, 0, 0, 0);
        Rlgl.ClearScreenBuffers();
        Rlgl.UnloadFramebuffer(frame);
        Bind(_target);
        return texture;
    }

    private static Texture Load(int width, int height, void* pixels)
    {
        var id = Rlgl.LoadTexture(pixels, width, height, PixelFormat.UncompressedR8G8B8A8, 1);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_S, Rlgl.TEXTURE_WRAP_CLAMP);
        Rlgl.TextureParameters(id, Rlgl.TEXTURE_WRAP_T, Rlgl.TEXTURE_WRAP_CLAMP);
        return new Texture((int)id, width, height);
    }

    /// <summary>What makes a texture a target. The window is drawn to afterwards, whatever was before.</summary>
    private static uint Frame(Texture texture)
    {
        var frame = Rlgl.LoadFramebuffer();
        Rlgl.FramebufferAttach(frame, (uint)texture.Id, FramebufferAttachType.ColorChannel0, FramebufferAttachTextureType.Texture2D, 0);
        return frame;
    }

    private void Bind(Texture? target)
    {
        if (target is null) Rlgl.DisableFramebuffer();
        else Rlgl.EnableFramebuffer(_targets[target]);
    }

    /// <summary>Makes the smaller copies of one texture, so that what is drawn small on it doesn't flicker.</summary>
    private void ShrinkNext()
    {
        foreach (var (texture, last) in _written)
        {
            if (_draws - last < Calm) continue;
            _written.Remove(texture);
            int levels;
            Rlgl.GenTextureMipmaps((uint)texture.Id, texture.Width, texture.Height, PixelFormat.UncompressedR8G8B8A8, &levels);
            GlLevels.Limit(texture, SmallestCopy);
            Rlgl.TextureParameters((uint)texture.Id, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_MIP_LINEAR);
            return;
        }
    }

    private Vector2 TargetSize => _target is null ? Size : new Vector2(_target.Width, _target.Height);

    private GlShader ShaderOf(in DrawCall call)
    {
        var key = (call.Material?.Text ?? ShaderText.Plain, call.Mask is not null);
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
        var a = (Vector2.Transform(area.Min, toTarget) + Vector2.One) / 2 * TargetSize;
        var b = (Vector2.Transform(area.Max, toTarget) + Vector2.One) / 2 * TargetSize;
        var (min, max) = (Vector2.Round(Vector2.Min(a, b)), Vector2.Round(Vector2.Max(a, b)));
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
