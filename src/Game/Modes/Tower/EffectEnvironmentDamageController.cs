namespace Eightfold;

/// <summary>What a hazard of the tower does to a hero who runs into it.</summary>
public sealed class EffectEnvironmentDamageController : DamageController
{
    public StaticOpt Opt { set => SetDamage(TrapDamage.Of(value)); }
}
