using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Custom position of a battle control.</summary>
public sealed record ControlConfigurationElementData(
    [property: JsonProperty("buttonType")] ButtonTypes ButtonType, [property: JsonProperty("buttonPosition")] SerializableVector3 ButtonPosition);

/// <summary>Battle controls that the player can move.</summary>
public enum ButtonTypes { Attack, Jump, Dash, Skill1, Skill2, Skill3, Skill4, Joystick, Switch }
