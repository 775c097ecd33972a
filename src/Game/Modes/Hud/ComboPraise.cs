/*
 * Maps the combo's hit count to a rank and shows that rank's word. A different rank swaps the word
 * with a large entrance, further hits within a rank only pulse it, and rank 0 hides it.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Praise for the current combo, which changes at certain hit counts.</summary>
public sealed class ComboPraise : SceneComponent
{
    private const float NewWordScale = 1.9f, PulseScale = 1.12f;

    private static readonly ComboRank[] Ranks = Enum.GetValues<ComboRank>();

    /// <summary>
    /// Shares its index with Ranks, so a new rank needs a colour at the same position. Entry 0
    /// isn't read.
    /// </summary>
    private static readonly Color[] Colors =
    [
        default, Color.Hex("#FFF3E8"), Color.Hex("#FFE2A0"), Color.Hex("#FFD06A"), Color.Hex("#FFA24A"), Color.Hex("#FF7A5A"), Color.Hex("#FF4D6A")
    ];

    private int _rankIndex;
    private Tween? _entrance;
    private Tween? _pulse;

    [FromTemplate] private Text Word { get; set; } = null!;

    protected override void OnCreated()
    {
        BattleSignals.ComboChanged.Listen(this, combo => ShowPraise(combo.HitCount));
        ShowPraise(0);
    }

    private void ShowPraise(int hitCount)
    {
        // Searches down from the highest threshold. The lowest must not exceed 0, or a count of 0
        // would push the index to -1.
        var rankIndex = Ranks.Length - 1;
        while (hitCount < (int)Ranks[rankIndex]) rankIndex--;
        var isNew = rankIndex != _rankIndex;
        _rankIndex = rankIndex;
        Word.Object.ActiveSelf = rankIndex > 0;
        if (rankIndex == 0) return;
        if (!isNew)
        {
            // A new word first shrinks to its normal size.
            if (_entrance is { IsPlaying: true }) return;
            _pulse ??= Word.Object.Transform.ScaleTo(1, 0.12f).From(new Vector3(PulseScale));
            _pulse.Restart();
            return;
        }
        // Both tweens scale the same transform, so neither may run on beside the new entrance.
        _pulse?.Kill();
        _entrance?.Kill();
        (Word.Content, Word.Color) = ($"combo_{Ranks[rankIndex]}".ToLowerInvariant().Localize(), Colors[rankIndex]);
        _entrance = Word.Object.Transform.ScaleTo(1, 0.25f).From(new Vector3(NewWordScale));
    }
}
