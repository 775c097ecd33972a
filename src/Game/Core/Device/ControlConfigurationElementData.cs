using System.Numerics;

namespace Eightfold;

/// <summary>Where the player put one control of the battle.</summary>
public sealed record ControlConfigurationElementData(ButtonTypes ButtonType, Vector3 ButtonPosition);

/// <summary>The controls of the battle that can be moved.</summary>
public enum ButtonTypes { Attack, Jump, Dash, Skill1, Skill2, Skill3, Skill4, Joystick, Switch }
