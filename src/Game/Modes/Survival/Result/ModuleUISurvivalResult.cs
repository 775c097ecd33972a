using System.Numerics;

namespace Eightfold;

/// <summary>Result screen of a survival run: score, statistics, experience and rewards, which appear one after the other.</summary>
public sealed class ModuleUISurvivalResult : UnanimatedPanel
{
    private const float ScoreCountSeconds = 1.2f;

    /// <summary>Delay between the sections, in seconds.</summary>
    private const float SectionIntervalSeconds = 0.25f;

    private CellList<HeroDamageRow> _heroes = null!;

    [FromTemplate] private TeamLineup Team { get; set; } = null!;
    [FromTemplate] private Text ScoreTxt { get; set; } = null!;
    [FromTemplate] private SceneObject NewRecord { get; set; } = null!;
    [FromTemplate] private Text WaveCleared { get; set; } = null!;
    [FromTemplate] private Text TotalEnemyKilled { get; set; } = null!;
    [FromTemplate] private Text TimeSurvived { get; set; } = null!;
    [FromTemplate] private Template HeroDamageTemplate { get; set; } = null!;
    [FromTemplate] private Transform HeroDamageParent { get; set; } = null!;
    [FromTemplate] private SurvivalLevelBar LevelBar { get; set; } = null!;
    [FromTemplate] private ScoreRewardBar ScoreRewards { get; set; } = null!;

    /// <summary>Sections, in the order in which they appear.</summary>
    [FromTemplate] private SceneObject[] Sections { get; set; } = [];

    /// <summary>Call this before the reward is added to the account, because it animates the gained experience.</summary>
    public void Show(SurvivalRunMessage run, FullReward reward)
    {
        // On the home screen, which shows the result of an interrupted run, the music continues.
        if (ManagerModeBase.Instance is not null) SoundManager.Instance.FadeMusic(fadeIn: false, 3);
        SoundManager.Instance.PlaySound(SoundType.Victory);
        IgnoreKeys(ScoreCountSeconds);
        Team.Show([.. run.DamageByHero.Keys.Select(hero => DataAccountPlayer.PlayerHeroes?.GetPlayerHero(hero) ?? new PlayerHero(hero))]);
        var isRecord = run.Score > (DataAccountPlayer.PlayerSurvival?.AllTimeHighScore ?? 0);
        if (isRecord) SocialManager.Instance.PostScore(LeaderboardIdManager.Instance.SurvivalLeaderboardId, run.Score);
        var (minutes, seconds) = TimeHelper.ToMinutesAndSeconds(run.DurationSeconds);
        (WaveCleared.Content, TotalEnemyKilled.Content, TimeSurvived.Content) =
            ($"{run.CurrentWave - 1}", run.CountKills().Format(), $"{minutes:00}:{seconds:00}");
        var maxDamage = Math.Max(1, run.DamageByHero.Values.DefaultIfEmpty().Max());
        _heroes.Show([.. run.DamageByHero], (row, hero) => row.Show(hero.Key, hero.Value, (float)hero.Value / maxDamage));
        LevelBar.Prepare(reward);
        ScoreRewards.Prepare();
        foreach (var section in Sections) section.ActiveSelf = false;
        NewRecord.ActiveSelf = false;
        Start(Reveal(run.Score, isRecord));
    }

    /// <summary>Returns to the hub after a battle. The result of an interrupted run is already shown in the hub.</summary>
    public override void Close()
    {
        if (ManagerModeBase.Instance is { } battle) battle.ReturnToHub();
        else base.Close();
    }

    protected override void OnCreated() => _heroes = new CellList<HeroDamageRow>(HeroDamageTemplate, HeroDamageParent);

    private IEnumerator<Wait> Reveal(int score, bool isRecord)
    {
        Object.AnimateNumber(0, score, ScoreCountSeconds, value => ScoreTxt.Write($"{(long)value:N0}")).InRealTime().Ease(Ease.OutCubic);
        yield return Wait.RealSeconds(ScoreCountSeconds);
        ScoreTxt.Content = score.Format();
        ScoreTxt.Transform.ScaleTo(1, 0.2f).From(new Vector3(1.08f)).InRealTime();
        if (isRecord)
        {
            NewRecord.ActiveSelf = true;
            World.Sound.Play("ui/claim");
            yield return Wait.RealSeconds(SectionIntervalSeconds);
        }
        foreach (var section in Sections)
        {
            section.ActiveSelf = true;
            yield return Wait.RealSeconds(SectionIntervalSeconds);
        }
        LevelBar.Play();
        ScoreRewards.Play(score);
    }
}
