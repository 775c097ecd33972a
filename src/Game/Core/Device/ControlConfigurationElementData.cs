using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Where the player put one control of the battle.</summary>
public sealed record ControlConfigurationElementData(
    [property: JsonProperty("buttonType")] ButtonTypes ButtonType, [property: JsonProperty("buttonPosition")] SerializableVector3 ButtonPosition);

/// <summary>The controls of the battle that can be moved.</summary>
public enum ButtonTypes { Attack, Jump, Dash, Skill1, Skill2, Skill3, Skill4, Joystick, Switch }
