using System.Globalization;
using System.Runtime.CompilerServices;

namespace Eightfold.Engine;

/// <summary>Writes an interpolated string into characters that are used again, so that counters make no garbage.</summary>
[InterpolatedStringHandler]
public ref struct TextWriter
{
    [ThreadStatic] private static char[]? _shared;

    private char[] _characters;
    private int _length;

    public TextWriter(int literalLength, int formattedCount)
    {
        // Taken until it is read, for what is written here may write a text itself.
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

    /// <summary>Numbers are written as <see cref="Text.Culture"/> says.</summary>
    public void AppendFormatted<T>(T value, string? format = null) where T : ISpanFormattable
    {
        int written;
        while (!value.TryFormat(_characters.AsSpan(_length), out written, format, Text.Culture)) Grow();
        _length += written;
    }

    /// <summary>What was written, valid until the next text is.</summary>
    public readonly ReadOnlySpan<char> Finish()
    {
        _shared = _characters;
        return _characters.AsSpan(0, _length);
    }

    private void Grow() => Array.Resize(ref _characters, _characters.Length * 2);
}
