using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Value of an <see cref="AnimatedField"/>: one to four numbers, or a colour. A single number applies to all dimensions.</summary>
public readonly record struct AnimatedValue(Vector4 Numbers)
{
    public static bool TryParse(ReadOnlySpan<char> text, out AnimatedValue value)
    {
        if (text.StartsWith("#"))
        {
            var isColor = Color.TryParse(text, out var color);
            value = new AnimatedValue(color.AsVector());
            return isColor;
        }
        Vector4? numbers = Literals.ParseNumbers(text.ToString()) switch
        {
            [var all] => new Vector4(all),
            [var x, var y] => new Vector4(x, y, 0, 0),
            [var x, var y, var z] => new Vector4(x, y, z, 0),
            [var x, var y, var z, var w] => new Vector4(x, y, z, w),
            _ => null,
        };
        value = new AnimatedValue(numbers ?? default);
        return numbers is not null;
    }
}
