using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One random bonus of an item or pet, with the rolled values.</summary>
public sealed class PlayerItemOpt
{
    [JsonProperty("0")]
    public int Id { get; set; }

    /// <summary>Rolled values of each element of the bonus.</summary>
    [JsonProperty("1")]
    public List<PlayerParamValue> OptValues { get; set; } = [];

    /// <summary>Rolled value of a bonus that has only one value.</summary>
    [JsonIgnore]
    public float Value => GetOptParams(0).GetValueSubOpt(OptParamType.Value);

    public static PlayerItemOpt Create(int id, float value) =>
        new() { Id = id, OptValues = [new PlayerParamValue { Values = { [(int)OptParamType.Value] = value } }] };

    /// <summary>Values rolled for an element; empty if there are none.</summary>
    public PlayerParamValue GetOptParams(int elementId) => OptValues.Find(values => values.Id == elementId) ?? new PlayerParamValue();
}

/// <summary>All bonuses of one roll.</summary>
public sealed class PlayerItemOptList
{
    [JsonProperty("0")]
    public List<PlayerItemOpt> ListOpt { get; set; } = [];
}

/// <summary>Values rolled for one element, by parameter type.</summary>
public sealed class PlayerParamValue
{
    [JsonProperty("0")]
    public int Id { get; set; }

    [JsonProperty("1")]
    public Dictionary<int, float> Values { get; set; } = [];

    /// <summary>The value rolled for a parameter, or its default.</summary>
    public float GetValueSubOpt(OptParamType param) =>
        Values.TryGetValue((int)param, out var value) ? value : OptElement.GetDefaultValue(param);
}
