/*
 * Turns text into a boxed value by way of one parser function per type. Parse and CanParse both go
 * through GetParser, which takes the function from a shared dictionary or has CreateParser build
 * it on first use. Null has two meanings here: a parser returns it for invalid text, and the
 * dictionary holds it for a type that can't be parsed. Parse returns null in both cases, so ask
 * CanParse to tell them apart. It trims the text first, except for a plain string.
 */
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Eightfold.Engine;

/// <summary>
/// Parses values in content files, independent of the culture: numbers, enum members, vectors ("600 80"), and every
/// type with its own <c>TryParse</c>.
/// </summary>
internal static class Literals
{
    /// <summary>
    /// A delegate of its own, because Func allows neither an out parameter nor, as a ref struct, a
    /// span as type argument.
    /// </summary>
    private delegate bool TryParse<T>(ReadOnlySpan<char> text, out T value);

    /// <summary>
    /// The numeric types need their entries: CreateParser would otherwise find their TryParse for
    /// spans, which follows the current culture, and "1.5" could fail or change its value.
    /// </summary>
    private static readonly ConcurrentDictionary<Type, Func<string, object?>?> Parsers = new()
    {
        [typeof(string)] = text => text,
        [typeof(bool)] = text => text.ToLowerInvariant() switch { "true" or "1" => true, "false" or "0" => false, _ => null },
        [typeof(byte)] = ParseNumber<byte>,
        [typeof(short)] = ParseNumber<short>,
        [typeof(ushort)] = ParseNumber<ushort>,
        [typeof(int)] = ParseNumber<int>,
        [typeof(uint)] = ParseNumber<uint>,
        [typeof(long)] = ParseNumber<long>,
        [typeof(ulong)] = ParseNumber<ulong>,
        [typeof(float)] = ParseNumber<float>,
        [typeof(double)] = ParseNumber<double>,
        [typeof(decimal)] = ParseNumber<decimal>,
        [typeof(Vector2)] = text => ParseNumbers(text) is [var x, var y] ? new Vector2(x, y) : null,
        [typeof(Vector3)] = text => ParseNumbers(text) switch
        {
            [var x, var y] => new Vector3(x, y, 0),
            [var x, var y, var z] => new Vector3(x, y, z),
            _ => null,
        },
        [typeof(Vector4)] = text => ParseNumbers(text) switch
        {
            [var all] => new Vector4(all),
            [var x, var y, var z, var w] => new Vector4(x, y, z, w),
            _ => null,
        },
    };

    /// <summary>Whether a value of this type can be written as a single attribute or table cell.</summary>
    public static bool CanParse(Type type) => GetParser(type) is not null;

    /// <summary>Returns the value, or null if the text is invalid for this type.</summary>
    public static object? Parse(Type type, string text) => GetParser(type)?.Invoke(type == typeof(string) ? text : text.Trim());

    /// <summary>Parses numbers separated by spaces. Returns null if the text is invalid.</summary>
    public static float[]? ParseNumbers(string text)
    {
        // Empty text gives an empty array, not null. Callers check the count themselves: "600 80"
        // makes a Vector2, while "600" is invalid for one.
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[parts.Length];
        for (var i = 0; i < parts.Length; i++)
            if (!float.TryParse(parts[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                return null;
        return numbers;
    }

    /// <summary>Name of a type for error messages.</summary>
    public static string Describe(Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(bool)) return "true or false";
        if (type == typeof(float) || type == typeof(double) || type == typeof(decimal)) return "number";
        // Must come after the checks above, because bool, float and double are primitive types
        // too.
        if (type.IsPrimitive) return "whole number";
        if (type == typeof(Vector2)) return "pair of numbers";
        return type == typeof(Vector3) ? "three numbers" : type.Name;
    }

    /// <summary>
    /// CreateParser may call this again for an inner type. That works because GetOrAdd runs the
    /// factory outside its locks; two threads may both create a parser, but only one is stored.
    /// </summary>
    private static Func<string, object?>? GetParser(Type type) => Parsers.GetOrAdd(type, CreateParser);

    private static Func<string, object?>? CreateParser(Type type)
    {
        // A boxed value also fits its nullable type, so int? shares the parser of int.
        if (Nullable.GetUnderlyingType(type) is { } inner) return GetParser(inner);
        if (type.IsArray) return CreateListParser(type.GetElementType()!);
        // Enum.TryParse accepts digits as well, even if no member has that number.
        if (type.IsEnum) return text => Enum.TryParse(type, text, ignoreCase: true, out var value) ? value : null;
        Type[] parameters = [typeof(ReadOnlySpan<char>), type.MakeByRefType()];
        // A type's own TryParse for spans takes precedence over IParsable. Either factory is
        // generic and the type is known only at run time, hence the call by reflection.
        var factoryName = type.GetMethod("TryParse", BindingFlags.Public | BindingFlags.Static, parameters) is not null ? nameof(CreateTryParseParser)
            : type.GetInterfaces().Any(implemented => implemented.IsGenericType && implemented.GetGenericTypeDefinition() == typeof(IParsable<>))
                ? nameof(CreateParsableParser) : null;
        return factoryName is null ? null : typeof(Literals).GetMethod(factoryName, BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(type).Invoke(null, null) as Func<string, object?>;
    }

    /// <summary>Creates a parser for several values, separated by commas or semicolons.</summary>
    private static Func<string, object?>? CreateListParser(Type itemType)
    {
        // An array can be parsed only if its items can, so CanParse is false for both or for
        // neither.
        if (GetParser(itemType) is not { } parseItem) return null;
        return text =>
        {
            // Spaces stay within an item, so "0 0; 10 5" gives two Vector2. Empty items are
            // dropped, and empty text gives an empty array.
            var parts = text.Split([',', ';'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            var list = Array.CreateInstance(itemType, parts.Length);
            for (var i = 0; i < parts.Length; i++)
                if (parseItem(parts[i]) is { } value) list.SetValue(value, i);
                else return null;
            // The array has the exact item type, so it can be assigned to a member such as int[].
            // One invalid item makes the whole list null.
            return list;
        };
    }

    private static Func<string, object?> CreateTryParseParser<T>()
    {
        var parse = typeof(T).GetMethod("TryParse", [typeof(ReadOnlySpan<char>), typeof(T).MakeByRefType()])!.CreateDelegate<TryParse<T>>();
        return text => parse(text, out var value) ? value : null;
    }

    private static Func<string, object?> CreateParsableParser<T>() where T : IParsable<T> =>
        text => T.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null;

    /// <summary>
    /// The style allows a sign, a decimal point and an exponent but no thousands separators. For
    /// int, "1e3" gives 1000, while "1.5" and "1,000" give null, as does 300 for byte.
    /// </summary>
    private static object? ParseNumber<T>(string text) where T : struct, INumberBase<T> =>
        T.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : null;
}
