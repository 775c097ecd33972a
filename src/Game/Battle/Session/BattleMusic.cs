namespace Eightfold;

/// <summary>Music of a battle: the map's own, whose intensity follows the fight, or the theme of a boss.</summary>
public sealed class BattleMusic
{
    private const float OnTheWay = 0.2f, Fighting = 0.6f, AllAtStake = 1;

    /// <summary>Fraction of the hero's health below which the music plays at full intensity.</summary>
    private const float Low = 0.3f;

    /// <summary>Seconds until the last note of the jingle that announces a boss. The boss theme starts on this note.</summary>
    private const float Announcement = 2.2f;

    private const float Fade = 1, BossFade = 0.5f, RageFade = 0.3f;

    private static readonly (string Stands, string Rages) Beasts =
        ("beasts", "beasts_rage"), Kings = ("kings", "kings_rage"), Thanatos = ("thanatos", "thanatos_awake");

    private static readonly Dictionary<EnemyIdEnum, (string Stands, string Rages)> Bosses = new()
    {
        [EnemyIdEnum.Lamia] = Beasts, [EnemyIdEnum.Boss4] = Beasts, [EnemyIdEnum.Boss5] = Beasts, [EnemyIdEnum.Ostrane] = Beasts,
        [EnemyIdEnum.Boss3] = Kings, [EnemyIdEnum.Boss6] = Kings, [EnemyIdEnum.Vorazul] = Kings,
        [EnemyIdEnum.BossTowerPhysic] = Kings, [EnemyIdEnum.BossTowerMagic] = Kings,
        [EnemyIdEnum.BossTowerThanatos] = Thanatos, [EnemyIdEnum.BossTowerThanatosPhase2] = Thanatos,
    };

    private readonly ManagerModeBase _battle;
    private EnemyController? _boss;

    public BattleMusic(ManagerModeBase battle)
    {
        _battle = battle;
        Music.Play(battle.Map.Music, Fade);
        // The previous battle's result screen may have faded out the music.
        Music.Fade(1, Fade);
        BattleSignals.BossAppear.Listen(battle, Announce);
        BattleSignals.BossRages.Listen(battle, boss =>
        {
            if (Bosses.TryGetValue((EnemyIdEnum)boss.Id, out var pieces)) Music.Play(pieces.Rages, RageFade);
        });
    }

    private static MusicPlayer Music => World.Sound.Music;

    /// <summary>Plays the jingle of an opposing hero, then the theme for duels between heroes.</summary>
    public void AnnounceRival(int heroId) => Announce(HeroBannerInfo.Of(heroId).HeroName, "rival");

    /// <summary>Must be called each frame.</summary>
    public void Follow() => Music.Intensity = _battle.IsFinishGame ? OnTheWay
        : Math.Max(_battle.LeastExcitement, _battle.IsWayFree ? OnTheWay : IsAllAtStake() ? AllAtStake : Fighting);

    private void Announce(EnemyController boss)
    {
        if (_boss == boss || !Bosses.TryGetValue((EnemyIdEnum)boss.Id, out var pieces)) return;
        _boss = boss;
        Announce("boss", pieces.Stands);
    }

    private void Announce(string who, string piece)
    {
        World.Sound.Play($"signature/{who}");
        Music.Stop(Announcement);
        _battle.StartDelayMethodRealTime(Announcement, () => Music.Play(piece, BossFade));
    }

    /// <summary>Whether an elite or a boss is present, or the hero's health is low.</summary>
    private bool IsAllAtStake()
    {
        if (_battle.UserInGame.CurrentController.Stat.Health.Percent < Low) return true;
        var enemies = _battle.Enemies;
        for (var i = 0; i < enemies.Count; i++)
            if (enemies[i].CanHurt && (enemies[i].IsSpecial || enemies[i].IsBoss))
                return true;
        return false;
    }
}
