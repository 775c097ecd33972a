using System.Globalization;
using System.Runtime.CompilerServices;

namespace Eightfold.Engine;

/// <summary>Writes an interpolated string into characters that are used again, so that counters make no garbage.</summary>
[InterpolatedStringHandler]
public ref struct TextWriter(int literalLength, int formattedCount)
{
    [ThreadStatic] private static char[]? _shared;

    private char[] _characters = _shared ??= new char[Math.Max(256, literalLength + formattedCount * 16)];
    private int _length;

    internal readonly ReadOnlySpan<char> Written => _characters.AsSpan(0, _length);

    public void AppendLiteral(string text) => AppendFormatted(text.AsSpan());

    public void AppendFormatted(string? text) => AppendFormatted(text.AsSpan());

    public void AppendFormatted(ReadOnlySpan<char> text)
    {
        while (!text.TryCopyTo(_characters.AsSpan(_length))) Grow();
        _length += text.Length;
    }

    /// <summary>Numbers are written as everywhere in the game, whatever the machine's own language.</summary>
    public void AppendFormatted<T>(T value, ReadOnlySpan<char> format = default) where T : ISpanFormattable
    {
        int written;
        while (!value.TryFormat(_characters.AsSpan(_length), out written, format, CultureInfo.InvariantCulture)) Grow();
        _length += written;
    }

    private void Grow()
    {
        Array.Resize(ref _characters, _characters.Length * 2);
        _shared = _characters;
    }
}
