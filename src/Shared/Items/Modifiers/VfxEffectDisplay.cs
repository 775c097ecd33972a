namespace Eightfold;

/// <summary>How a status effect is seen: some have more than one look.</summary>
public readonly record struct VfxEffectDisplay(EffectId EffectId, int VfxType);
