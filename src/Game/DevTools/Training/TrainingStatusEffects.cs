using System.Numerics;

namespace Eightfold;

/// <summary>Fills the drop-down list on this object with status effects, and applies the selected one to the nearest enemy.</summary>
public sealed class TrainingStatusEffects : SceneComponent
{
    private readonly List<EnemyController> _enemies = [];

    [FromTemplate] private TrainingScene Training { get; set; } = null!;

    /// <summary>Status effects in the list, in the notation of the game's tables, such as "Poison duration 2 tick 0.5".</summary>
    public List<string> Effects { get; } = [];

    /// <summary>Applies the effect with this index in <see cref="Effects"/> to the nearest enemy.</summary>
    public void Give(int effectIndex)
    {
        _enemies.Clear();
        World.Scenes.FindAll(_enemies);
        var nearest = _enemies.FindAll(static enemy => !enemy.State.IsDead).MinBy(enemy => Vector2.Distance(enemy.Middle, Training.Hero.Middle));
        nearest.OrNull()?.EffectManager.AddEffect(Parse(Effects[effectIndex]), Training.Hero.UnitGuid);
    }

    protected override void OnFirstFrame() => Object.Get<DropDown>()!.Options = [.. Effects.Select(static effect => effect.Split(' ')[0])];

    protected override void OnEveryFrame()
    {
        if (World.Input.WentDown(Key.F6)) Give(Object.Get<DropDown>()!.SelectedIndex);
    }

    private static EffectData Parse(string effect)
    {
        var rows = $"effect_type {effect}".Split(' ').Chunk(2).Select(static pair => $"{pair[0]},{pair[1]}");
        return new ModifierDefinition(Sheet.Read($"key_0,value_0\nopt_type,Effect\n{string.Join('\n', rows)}", effect)).GetModifierEffects()[0];
    }
}
