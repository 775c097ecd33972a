using Newtonsoft.Json;

namespace Eightfold;

/// <summary>One rolled option of an item or pet.</summary>
public sealed class PlayerItemOpt
{
    [JsonProperty("0")]
    public int Id { get; set; }

    /// <summary>One entry for each element of the option.</summary>
    [JsonProperty("1")]
    public List<PlayerParamValue> OptValues { get; set; } = [];

    /// <summary>Of an option that is one number.</summary>
    [JsonIgnore]
    public float Value => GetOptParams(0).GetValueSubOpt(OptParamType.Value);

    public static PlayerItemOpt Of(int id, float value) =>
        new() { Id = id, OptValues = [new PlayerParamValue { Values = { [(int)OptParamType.Value] = value } }] };

    /// <summary>What was drawn for an element; nothing for one that it doesn't have.</summary>
    public PlayerParamValue GetOptParams(int elementId) => OptValues.Find(values => values.Id == elementId) ?? new PlayerParamValue();
}

/// <summary>All options of one roll.</summary>
public sealed class PlayerItemOptList
{
    [JsonProperty("0")]
    public List<PlayerItemOpt> ListOpt { get; set; } = [];
}

/// <summary>What was rolled for one element: a value by parameter type.</summary>
public sealed class PlayerParamValue
{
    [JsonProperty("0")]
    public int Id { get; set; }

    [JsonProperty("1")]
    public Dictionary<int, float> Values { get; set; } = [];

    /// <summary>What was drawn for a parameter, or what it is without.</summary>
    public float GetValueSubOpt(OptParamType param) =>
        Values.TryGetValue((int)param, out var value) ? value : OptElement.GetDefaultValue(param);
}
