namespace Eightfold;

/// <summary>Music of a battle: the map's own, whose intensity follows the fight, or the theme of a boss.</summary>
public sealed class BattleMusic
{
    private const float ExplorationIntensity = 0.2f, FightIntensity = 0.6f, CriticalIntensity = 1;

    /// <summary>Fraction of the hero's health below which the music plays at full intensity.</summary>
    private const float LowHealthFraction = 0.3f;

    /// <summary>Seconds until the last note of the jingle that announces a boss. The boss theme starts on this note.</summary>
    private const float JingleSeconds = 2.2f;

    private const float FadeSeconds = 1, BossFadeSeconds = 0.5f, RageFadeSeconds = 0.3f;

    private static readonly (string Normal, string Enraged) BeastThemes =
        ("beasts", "beasts_rage"), KingThemes = ("kings", "kings_rage"), ThanatosThemes = ("thanatos", "thanatos_awake");

    private static readonly Dictionary<EnemyIdEnum, (string Normal, string Enraged)> BossThemes = new()
    {
        [EnemyIdEnum.Lamia] = BeastThemes, [EnemyIdEnum.Boss4] = BeastThemes, [EnemyIdEnum.Boss5] = BeastThemes, [EnemyIdEnum.Ostrane] = BeastThemes,
        [EnemyIdEnum.Boss3] = KingThemes, [EnemyIdEnum.Boss6] = KingThemes, [EnemyIdEnum.Vorazul] = KingThemes,
        [EnemyIdEnum.BossTowerPhysic] = KingThemes, [EnemyIdEnum.BossTowerMagic] = KingThemes,
        [EnemyIdEnum.BossTowerThanatos] = ThanatosThemes, [EnemyIdEnum.BossTowerThanatosPhase2] = ThanatosThemes,
    };

    private readonly ManagerModeBase _battle;
    private EnemyController? _boss;

    public BattleMusic(ManagerModeBase battle)
    {
        _battle = battle;
        Music.Play(battle.Map.Music, FadeSeconds);
        // The previous battle's result screen may have faded out the music.
        Music.FadeVolume(1, FadeSeconds);
        BattleSignals.BossAppeared.Listen(battle, PlayJingleAndTheme);
        BattleSignals.BossEnraged.Listen(battle, boss =>
        {
            if (BossThemes.TryGetValue((EnemyIdEnum)boss.Id, out var themes)) Music.Play(themes.Enraged, RageFadeSeconds);
        });
    }

    private static MusicPlayer Music => World.Sound.Music;

    /// <summary>Plays the jingle of an opposing hero, then the theme for duels between heroes.</summary>
    public void PlayDuelTheme(int heroId) => PlayJingleAndTheme(HeroProfile.Of(heroId).NameKey, "rival");

    /// <summary>Must be called each frame.</summary>
    public void UpdateIntensity() => Music.Intensity = _battle.IsFightInactive ? ExplorationIntensity
        : Math.Max(_battle.MinMusicIntensity, _battle.AreEnteredArenasCleared ? ExplorationIntensity : IsFightCritical() ? CriticalIntensity : FightIntensity);

    private void PlayJingleAndTheme(EnemyController boss)
    {
        if (_boss == boss || !BossThemes.TryGetValue((EnemyIdEnum)boss.Id, out var themes)) return;
        _boss = boss;
        PlayJingleAndTheme("boss", themes.Normal);
    }

    private void PlayJingleAndTheme(string jingle, string theme)
    {
        var (clip, playedSeconds) = (World.Assets.Get<SoundClip>($"signature/{jingle}")!, 0.0);
        SoundManager.Instance.PlayClip(clip);
        Music.Stop(JingleSeconds);
        // The jingle pauses with the game, and starts late if it still has to be rendered.
        _battle.After(Wait.For(() => (playedSeconds += GameApp.IsPaused || !clip.IsReady ? 0 : Clock.FrameLength) >= JingleSeconds),
            () => Music.Play(theme, BossFadeSeconds));
    }

    /// <summary>Whether an elite or a boss is present, or the hero's health is low.</summary>
    private bool IsFightCritical()
    {
        if (_battle.PlayerTeam.CurrentHero.Stats.Health.Fraction < LowHealthFraction) return true;
        var enemies = _battle.Enemies;
        for (var i = 0; i < enemies.Count; i++)
            if (enemies[i].CanLoseHealth && (enemies[i].IsElite || enemies[i].IsBoss))
                return true;
        return false;
    }
}
