using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Result of a developer's test: how often a wheel has stopped at each prize.</summary>
public sealed class WheelTestResult
{
    [JsonProperty("0")]
    public LogicCode LogicCode { get; set; }

    [JsonProperty("1")]
    public Dictionary<int, int> CountsBySlot { get; set; } = [];
}

/// <summary>Message with a <see cref="WheelTestResult"/>, which also contains the result code.</summary>
public sealed class WheelTestResponse : ResultInbound
{
    public WheelTestResult Result { get; private set; } = new();

    public override void Deserialize(ByteBuf buffer)
    {
        Result = buffer.GetJson<WheelTestResult>();
        LogicCode = Result.LogicCode;
    }
}
