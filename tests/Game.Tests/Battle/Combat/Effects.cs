namespace Eightfold.Tests;

internal static class Effects
{
    /// <summary>Parses a status effect from names and values as in the data tables, such as "effect_type Poison duration 2".</summary>
    public static EffectData Parse(string pairs)
    {
        var rows = pairs.Split(' ').Chunk(2).Select(pair => $"{pair[0]},{pair[1]}").Prepend("opt_type,Effect").ToList();
        var effect = Assert.Single(new ModifierDefinition(Sheet.Read($"key_0,value_0\n{string.Join('\n', rows)}", "test")).GetModifierEffects());
        // Unknown names are only logged.
        Assert.Equal(rows.Count, effect.Values.Count);
        return effect;
    }
}
