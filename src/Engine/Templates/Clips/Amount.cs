using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A value of an <see cref="AnimatedField"/>: one to four numbers, a single one standing for all; or a colour.</summary>
public readonly record struct Amount(Vector4 Numbers)
{
    public static bool TryParse(ReadOnlySpan<char> text, out Amount amount)
    {
        if (text.StartsWith("#"))
        {
            amount = new Amount(Color.TryParse(text, out var color) ? color.AsVector() : default);
            return amount != default;
        }
        Vector4? numbers = Literals.Numbers(text.ToString()) switch
        {
            [var all] => new Vector4(all),
            [var x, var y] => new Vector4(x, y, 0, 0),
            [var x, var y, var z] => new Vector4(x, y, z, 0),
            [var x, var y, var z, var w] => new Vector4(x, y, z, w),
            _ => null,
        };
        amount = new Amount(numbers ?? default);
        return numbers is not null;
    }
}
