/*
 * Finds the record classes of the game's assembly by reflection, fills them with random values and
 * writes them as JSON. The JSON is read into a new instance, which is written again, and both
 * texts must match. CreateRandomValue, Fill, FillMap and FillList call each other to build nested
 * records and collections. New record types are covered without any change here if they have a
 * parameterless constructor.
 */
using System.Collections;
using System.Reflection;
using System.Text.RegularExpressions;
using Newtonsoft.Json;

namespace Eightfold.Tests;

/// <summary>JSON round trips of all types that are sent or saved as JSON.</summary>
public class JsonRecordTests
{
    /// <summary>
    /// The fixed seed yields the same sequence in each run, so a failure can be repeated.
    /// </summary>
    private readonly Random _random = new(5);

    [Fact]
    public void EveryRecordSurvivesRoundTrip()
    {
        using var world = new GameWorld();
        var records = typeof(PlayerBasicInfo).Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false, ContainsGenericParameters: false } && GetJsonProperties(type).Any())
            .Where(type => type.GetConstructor(Type.EmptyTypes) is not null).ToList();
        // Guards the search itself: with an empty list the loop would pass without testing
        // anything.
        Assert.Contains(typeof(PlayerSurvival2), records);
        foreach (var type in records)
        {
            var json = Json.Write(CreateRandomValue(type));
            var restored = Activator.CreateInstance(type)!;
            Json.Fill(restored, json);
            // The type is part of the comparison only so that a failure names the record.
            Assert.Equal((type, ReplaceEncrypted(json)), (type, ReplaceEncrypted(Json.Write(restored))));
        }
    }

    /// <summary>Replaces encrypted strings, as their ciphertext differs each time.</summary>
    private static string ReplaceEncrypted(string json) => Regex.Replace(json, "\"[A-Za-z0-9+/=]{60,}\"", "\"sealed\"");

    /// <summary>
    /// Private properties count too, as the attribute alone decides what is written.
    /// </summary>
    private static IEnumerable<PropertyInfo> GetJsonProperties(Type type) => type
        .GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
        .Where(property => property.GetCustomAttribute<JsonPropertyAttribute>() is not null);

    /// <summary>
    /// Returns null for types it can't create, and the callers then leave the value out. Records
    /// are filled recursively, so a record that contains its own type would never end.
    /// </summary>
    private object? CreateRandomValue(Type type)
    {
        if (type == typeof(string)) return "text " + _random.Next(1000);
        if (type == typeof(bool)) return _random.Next(2) == 0;
        if (type == typeof(int)) return _random.Next();
        if (type == typeof(long)) return _random.NextInt64();
        // Eighths are exact in binary, so writing and reading them loses nothing.
        if (type == typeof(float)) return _random.Next(10_000) / 8f;
        if (type == typeof(double)) return _random.Next(10_000) / 8.0;
        if (type.IsEnum) return Enum.GetValues(type).GetValue(_random.Next(Enum.GetValues(type).Length));
        if (GetJsonProperties(type).Any()) return Fill(Activator.CreateInstance(type)!);
        if (typeof(IDictionary).IsAssignableFrom(type)) return FillMap((IDictionary)Activator.CreateInstance(type)!, type.GetGenericArguments());
        if (typeof(IList).IsAssignableFrom(type)) return FillList((IList)Activator.CreateInstance(type)!, type.GetGenericArguments()[0]);
        return null;
    }

    private object Fill(object record)
    {
        // Nullable properties get a value of their underlying type. Those without a setter or a
        // known type keep their default.
        foreach (var property in GetJsonProperties(record.GetType()))
            if (property.CanWrite && CreateRandomValue(Nullable.GetUnderlyingType(property.PropertyType) ?? property.PropertyType) is { } value)
                property.SetValue(record, value);
        return record;
    }

    private IDictionary FillMap(IDictionary map, Type[] types)
    {
        // Equal random keys overwrite each other, so a map may end up with fewer than three
        // entries.
        for (var i = 0; i < 3; i++) map[CreateRandomValue(types[0])!] = CreateRandomValue(types[1]);
        return map;
    }

    private IList FillList(IList list, Type type)
    {
        // An element type that can't be created gives an empty list, not a list of nulls.
        for (var i = 0; i < 3 && CreateRandomValue(type) is { } item; i++) list.Add(item);
        return list;
    }
}
