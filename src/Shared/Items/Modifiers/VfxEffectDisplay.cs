namespace Eightfold;

/// <summary>Visual effect of a status effect, some of which have several variants.</summary>
public readonly record struct VfxEffectDisplay(EffectId EffectId, int VfxType);
