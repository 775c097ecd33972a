using Newtonsoft.Json;

namespace Eightfold;

/// <summary>For developers: how often a wheel has stopped at each prize when it was turned only to see that.</summary>
public sealed class CelestialWheelResult
{
    [JsonProperty("0")]
    public LogicCode LogicCode { get; set; }

    [JsonProperty("1")]
    public Dictionary<int, int> ResultIds { get; set; } = [];
}

/// <summary>The same on its way; how it went stands inside.</summary>
public sealed class FakeCelestialWheelSpinResult : AbstractLogicCode
{
    public CelestialWheelResult Result { get; private set; } = new();

    public override void Deserialize(ByteBuf buffer)
    {
        Result = buffer.GetJson<CelestialWheelResult>();
        LogicCode = Result.LogicCode;
    }
}
