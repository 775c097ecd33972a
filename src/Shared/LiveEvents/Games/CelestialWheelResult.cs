using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Result of a developer's test: how often a wheel has stopped at each prize.</summary>
public sealed class CelestialWheelResult
{
    [JsonProperty("0")]
    public LogicCode LogicCode { get; set; }

    [JsonProperty("1")]
    public Dictionary<int, int> ResultIds { get; set; } = [];
}

/// <summary>Message with a <see cref="CelestialWheelResult"/>, which also contains the result code.</summary>
public sealed class FakeCelestialWheelSpinResult : AbstractLogicCode
{
    public CelestialWheelResult Result { get; private set; } = new();

    public override void Deserialize(ByteBuf buffer)
    {
        Result = buffer.GetJson<CelestialWheelResult>();
        LogicCode = Result.LogicCode;
    }
}
