using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One random bonus of an item or pet, with the rolled values.</summary>
public sealed class RolledBonus
{
    [JsonProperty("0")]
    public int Id { get; set; }

    /// <summary>Rolled values, with an entry for each part of the bonus. A bonus can combine several stat changes and status effects.</summary>
    [JsonProperty("1")]
    public List<RolledModifierElement> Elements { get; set; } = [];

    /// <summary>Rolled value of a bonus that has only one value.</summary>
    [JsonIgnore]
    public float Value => GetElement(0).GetValue(ModifierParam.Value);

    public static RolledBonus Create(int id, float value) =>
        new() { Id = id, Elements = [new RolledModifierElement { Values = { [(int)ModifierParam.Value] = value } }] };

    /// <summary>Values rolled for one part of the bonus; empty if there are none.</summary>
    public RolledModifierElement GetElement(int elementId) => Elements.Find(values => values.Id == elementId) ?? new RolledModifierElement();
}

/// <summary>All bonuses of one roll.</summary>
public sealed class RolledBonusList
{
    [JsonProperty("0")]
    public List<RolledBonus> Bonuses { get; set; } = [];
}

/// <summary>Values rolled for one part of a bonus, by <see cref="ModifierParam"/>.</summary>
public sealed class RolledModifierElement
{
    [JsonProperty("0")]
    public int Id { get; set; }

    [JsonProperty("1")]
    public Dictionary<int, float> Values { get; set; } = [];

    /// <summary>The value rolled for a parameter, or its default.</summary>
    public float GetValue(ModifierParam param) =>
        Values.TryGetValue((int)param, out var value) ? value : ModifierElement.GetDefaultValue(param);
}
