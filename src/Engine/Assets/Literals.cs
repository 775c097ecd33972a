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
    private delegate bool TryParse<T>(ReadOnlySpan<char> text, out T value);

    private static readonly ConcurrentDictionary<Type, Func<string, object?>?> Readers = new()
    {
        [typeof(string)] = text => text,
        [typeof(bool)] = text => text.ToLowerInvariant() switch { "true" or "1" => true, "false" or "0" => false, _ => null },
        [typeof(byte)] = Number<byte>,
        [typeof(short)] = Number<short>,
        [typeof(ushort)] = Number<ushort>,
        [typeof(int)] = Number<int>,
        [typeof(uint)] = Number<uint>,
        [typeof(long)] = Number<long>,
        [typeof(ulong)] = Number<ulong>,
        [typeof(float)] = Number<float>,
        [typeof(double)] = Number<double>,
        [typeof(decimal)] = Number<decimal>,
        [typeof(Vector2)] = text => Numbers(text) is [var x, var y] ? new Vector2(x, y) : null,
        [typeof(Vector3)] = text => Numbers(text) switch
        {
            [var x, var y] => new Vector3(x, y, 0),
            [var x, var y, var z] => new Vector3(x, y, z),
            _ => null,
        },
        [typeof(Vector4)] = text => Numbers(text) switch
        {
            [var all] => new Vector4(all),
            [var x, var y, var z, var w] => new Vector4(x, y, z, w),
            _ => null,
        },
    };

    /// <summary>Whether a value of this type can be written as a single attribute or table cell.</summary>
    public static bool CanRead(Type type) => Reader(type) is not null;

    /// <summary>Returns the value, or null if the text is invalid for this type.</summary>
    public static object? Read(Type type, string text) => Reader(type)?.Invoke(type == typeof(string) ? text : text.Trim());

    /// <summary>Parses numbers separated by spaces. Returns null if the text is invalid.</summary>
    public static float[]? Numbers(string text)
    {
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
        if (type.IsPrimitive) return "whole number";
        return type == typeof(Vector2) || type == typeof(Vector3) ? "pair of numbers" : type.Name;
    }

    private static Func<string, object?>? Reader(Type type) => Readers.GetOrAdd(type, Make);

    private static Func<string, object?>? Make(Type type)
    {
        if (Nullable.GetUnderlyingType(type) is { } inner) return Reader(inner);
        if (type.IsArray) return List(type.GetElementType()!);
        if (type.IsEnum) return text => Enum.TryParse(type, text, ignoreCase: true, out var value) ? value : null;
        Type[] parameters = [typeof(ReadOnlySpan<char>), type.MakeByRefType()];
        var method = type.GetMethod("TryParse", BindingFlags.Public | BindingFlags.Static, parameters) is not null ? nameof(Own)
            : type.GetInterfaces().Any(face => face.IsGenericType && face.GetGenericTypeDefinition() == typeof(IParsable<>)) ? nameof(Parsable) : null;
        return method is null ? null : typeof(Literals).GetMethod(method, BindingFlags.NonPublic | BindingFlags.Static)!
            .MakeGenericMethod(type).Invoke(null, null) as Func<string, object?>;
    }

    /// <summary>Creates a parser for several values, separated by commas or semicolons.</summary>
    private static Func<string, object?>? List(Type item)
    {
        if (Reader(item) is not { } read) return null;
        return text =>
        {
            var parts = text.Split([',', ';'], StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
            var list = Array.CreateInstance(item, parts.Length);
            for (var i = 0; i < parts.Length; i++)
                if (read(parts[i]) is { } value) list.SetValue(value, i);
                else return null;
            return list;
        };
    }

    private static Func<string, object?> Own<T>()
    {
        var parse = typeof(T).GetMethod("TryParse", [typeof(ReadOnlySpan<char>), typeof(T).MakeByRefType()])!.CreateDelegate<TryParse<T>>();
        return text => parse(text, out var value) ? value : null;
    }

    private static Func<string, object?> Parsable<T>() where T : IParsable<T> =>
        text => T.TryParse(text, CultureInfo.InvariantCulture, out var value) ? value : null;

    private static object? Number<T>(string text) where T : struct, INumberBase<T> =>
        T.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var value) ? value : null;
}
