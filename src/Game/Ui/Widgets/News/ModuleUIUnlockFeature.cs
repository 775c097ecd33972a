namespace Eightfold;

/// <summary>Something new is open to the player.</summary>
public sealed class ModuleUIUnlockFeature : NewsPopup
{
    /// <summary>What they are called on the home screen; the others have the name that they have in code.</summary>
    private static readonly Dictionary<FeatureType, string> Names = new()
    {
        [FeatureType.DAILY_DUNGEON] = "dungeon", [FeatureType.SURVIVAL2] = "gauntlet", [FeatureType.PET] = "pets", [FeatureType.EVENT] = "events",
    };

    protected override bool PausesGame => true;

    public void Show(FeatureType featureType)
    {
        var name = featureType.ToString().ToLowerInvariant();
        var description = $"{name}_description";
        Tell(TypeSoundSE.Unlock, IconHelper.GetFeatureIcon(featureType), "feature_unlocked",
            Names.GetValueOrDefault(featureType, name).Localize(), Localize.Has(description) ? description.Localize() : "");
    }
}
