/*
 * Finds the classes with JSON properties by reflection, fills each with random values, writes it,
 * reads the text into a new object and expects the same text when that is written again. A new
 * record class is therefore covered without a change here if it has a public parameterless
 * constructor. Make chooses a value by type and works with Fill, FillMap and FillList, which call
 * it again for nested values.
 */
using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Eightfold.Tests;

/// <summary>JSON round trips of all types that are sent or saved as JSON.</summary>
public class RecordTests
{
    /// <summary>
    /// The fixed seed repeats the same sequence of values, so a failure can be reproduced.
    /// </summary>
    private readonly Random _random = new(5);

    [Fact]
    public void EveryRecordComesBackWhole()
    {
        using var world = new GameWorld();
        var records = typeof(PlayerBasicInfo).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false, ContainsGenericParameters: false } && Members(type).Any())
            .Where(type => type.GetConstructor(Type.EmptyTypes) is not null).ToList();
        // Guards the filter above: if it found no types, the loop would pass without checking
        // anything.
        Assert.Contains(typeof(PlayerSurvival2), records);
        foreach (var type in records)
        {
            var written = Json.Write(Make(type));
            var read = Activator.CreateInstance(type)!;
            Json.Fill(read, written);
            // Comparing texts needs no equality on the records and reveals a property that is
            // written but not read back. The type is only there to name the failing class.
            Assert.Equal((type, Unsealed(written)), (type, Unsealed(Json.Write(read))));
        }
    }

    /// <summary>Replaces encrypted strings, as their ciphertext differs each time.</summary>
    private static string Unsealed(string json) => Regex.Replace(json, "\"[A-Za-z0-9+/=]{60,}\"", "\"sealed\"");

    private static IEnumerable<PropertyInfo> Members(Type type) => type
        .GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Where(member => member.GetCustomAttribute<JsonPropertyAttribute>() is not null);

    /// <summary>
    /// Returns null for a type it has no rule for, and Fill then leaves that property as it is. No
    /// record may contain its own type, directly or through others, as the calls would never end.
    /// </summary>
    private object? Make(Type type)
    {
        if (type == typeof(string)) return "text " + _random.Next(1000);
        if (type == typeof(bool)) return _random.Next(2) == 0;
        if (type == typeof(int)) return _random.Next();
        if (type == typeof(long)) return _random.NextInt64();
        // Eighths are exact in binary, so a value such as 154.25 survives as text without
        // rounding.
        if (type == typeof(float)) return _random.Next(10_000) / 8f;
        if (type == typeof(double)) return _random.Next(10_000) / 8.0;
        if (type.IsEnum) return Enum.GetValues(type).GetValue(_random.Next(Enum.GetValues(type).Length));
        if (Members(type).Any()) return Fill(Activator.CreateInstance(type)!);
        if (typeof(IDictionary).IsAssignableFrom(type)) return FillMap((IDictionary)Activator.CreateInstance(type)!, type.GetGenericArguments());
        if (typeof(IList).IsAssignableFrom(type)) return FillList((IList)Activator.CreateInstance(type)!, type.GetGenericArguments()[0]);
        return null;
    }

    private object Fill(object record)
    {
        // Nullable types are unwrapped first, because Make knows int but not int?.
        foreach (var member in Members(record.GetType()))
            if (member.CanWrite && Make(Nullable.GetUnderlyingType(member.PropertyType) ?? member.PropertyType) is { } value)
                member.SetValue(record, value);
        return record;
    }

    private IDictionary FillMap(IDictionary map, Type[] types)
    {
        // Random keys can repeat, and a bool has only two values, so the map may end up with fewer
        // than three entries. The indexer overwrites where Add would throw.
        for (var i = 0; i < 3; i++) map[Make(types[0])!] = Make(types[1]);
        return map;
    }

    private IList FillList(IList list, Type type)
    {
        // An item type that Make can't build ends the loop at once and leaves the list empty.
        for (var i = 0; i < 3 && Make(type) is { } item; i++) list.Add(item);
        return list;
    }
}
