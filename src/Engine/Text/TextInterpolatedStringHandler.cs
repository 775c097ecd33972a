using System.Runtime.CompilerServices;

namespace Eightfold.Engine;

/// <summary>Interpolated string handler with a reused buffer, so that changing numbers don't allocate memory.</summary>
[InterpolatedStringHandler]
public ref struct TextInterpolatedStringHandler
{
    [ThreadStatic] private static char[]? _shared;

    private char[] _characters;
    private int _length;

    public TextInterpolatedStringHandler(int literalLength, int formattedCount)
    {
        // The buffer is taken until Finish is called, because formatting a value may write another text.
        _characters = _shared ?? new char[Math.Max(256, literalLength + formattedCount * 16)];
        _shared = null;
    }

    public void AppendLiteral(string text) => AppendFormatted(text.AsSpan());

    public void AppendFormatted(string? text) => AppendFormatted(text.AsSpan());

    public void AppendFormatted(ReadOnlySpan<char> text)
    {
        while (!text.TryCopyTo(_characters.AsSpan(_length))) Grow();
        _length += text.Length;
    }

    /// <summary>Formats a value in <see cref="Text.Culture"/>.</summary>
    public void AppendFormatted<T>(T value, string? format = null) where T : ISpanFormattable
    {
        int written;
        while (!value.TryFormat(_characters.AsSpan(_length), out written, format, Text.Culture)) Grow();
        _length += written;
    }

    /// <summary>Returns the written text. It's valid until the next one is written.</summary>
    public readonly ReadOnlySpan<char> Finish()
    {
        _shared = _characters;
        return _characters.AsSpan(0, _length);
    }

    private void Grow() => Array.Resize(ref _characters, _characters.Length * 2);
}
