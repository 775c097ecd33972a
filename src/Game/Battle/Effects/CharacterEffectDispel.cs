namespace Eightfold;

/// <summary>Removes helpful or harmful status effects from the unit, depending on the id. <see cref="EffectId.SilencedText"/> only shows a text.</summary>
public sealed class CharacterEffectDispel(EffectId id) : CharacterEffect(id)
{
    /// <summary>Text colours for the loss of helpful effects, of harmful effects, and of both.</summary>
    private static readonly Color HelpfulLostColor = Color.Hex("#C79BFF"), HarmfulLostColor = Color.Hex("#A8F0C0"), AllLostColor = Color.Hex("#E6ECFF");

    /// <summary>
    /// For each id: key and colour of the displayed text, types of the removed effects, and whether the effect stays
    /// active for its duration.
    /// </summary>
    private static readonly Dictionary<EffectId, (string TextKey, Color Color, EffectType[] RemovedTypes, bool Lasts)> Variants = new()
    {
        [EffectId.Dispel] = ("dispel", AllLostColor, [EffectType.Harmful, EffectType.Helpful], false),
        [EffectId.DispelHelpful] = ("positive_dispel", HelpfulLostColor, [EffectType.Helpful], false),
        [EffectId.DispelHarmful] = ("negative_dispel", HarmfulLostColor, [EffectType.Harmful], false),
        [EffectId.DispelHarmfulSilently] = ("", HarmfulLostColor, [EffectType.Harmful], false),
        [EffectId.DispelHelpfulVisibly] = ("blessing", Color.Hex("#FFE3A0"), [EffectType.Helpful], true),
        [EffectId.SilencedText] = ("silent_skill", HelpfulLostColor, [], true),
    };

    protected override void ApplyChanges(bool isFirst)
    {
        var (textKey, color, removedTypes, lasts) = Variants[Id];
        if (!lasts || EffectData.Duration > 0)
        {
            if (textKey != "")
            {
                BattleFx.Instance.ShowWord(textKey.Localize(), Unit.HeadPosition, color);
                if (!lasts) BattleFx.Instance.Play("effectgfx/dispel", Unit.Position2D, color: color);
            }
            foreach (var type in removedTypes) Unit.EffectManager.ClearEffects(type);
        }
        if (!lasts || EffectData.Duration <= 0) End();
    }
}
