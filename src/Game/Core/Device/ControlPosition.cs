using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Custom position of a battle control.</summary>
public sealed record ControlPosition(
    [property: JsonProperty("buttonType")] BattleControlKind Control, [property: JsonProperty("buttonPosition")] SerializableVector3 Position);

/// <summary>Battle controls that the player can move.</summary>
public enum BattleControlKind { Attack, Jump, Dash, Skill1, Skill2, Skill3, Skill4, Joystick, Switch }
