namespace Eightfold;

/// <summary>Result screen of an arena duel: statistics, rewards and rating changes.</summary>
public sealed class ModuleUIArenaResult : ModuleNonAnimatorPanel
{
    private const float ButtonDelaySeconds = 1.2f;

    [FromTemplate] private Text Headline { get; set; } = null!;

    /// <summary>The headline as an image, for languages that have one.</summary>
    [FromTemplate] private Image Carved { get; set; } = null!;
    [FromTemplate] private Image Ribbon { get; set; } = null!;
    [FromTemplate] private SceneObject Light { get; set; } = null!;
    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;
    [FromTemplate] private Text BattleTimeTxt { get; set; } = null!;
    [FromTemplate] private Text DamageDealValueTxt { get; set; } = null!;
    [FromTemplate] private Text DamageReceivedTxt { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;
    [FromTemplate] private HeroEloArena PlayerElo { get; set; } = null!;
    [FromTemplate] private HeroEloArena EnemyElo { get; set; } = null!;

    /// <summary>Shown if the season has ended during the battle.</summary>
    [FromTemplate] private SceneObject Outlasted { get; set; } = null!;
    [FromTemplate] private Group Buttons { get; set; } = null!;

    public void Show(ArenaInfoMessage info, ArenaBattleResultInbound result, bool isWin)
    {
        SoundManager.Instance.BgmFade(fadeIn: false, 3);
        SoundManager.Instance.PlayAudioSE(isWin ? TypeSoundSE.Victory : TypeSoundSE.Defeat);
        ModuleUIResult.ShowHeadline(isWin, Headline, Carved, Ribbon);
        Light.ActiveSelf = isWin;
        Hero.Show(info.CurrentMyPlayerHeroID);
        var figure = Hero.Object.Get<SkinPlayer>()!;
        if (isWin) figure.PlayVictory();
        else figure.PlayLose();
        var (minutes, seconds) = TimeHelper.CalculateTimeBySecond(info.BattleTime);
        BattleTimeTxt.Content = $"{minutes:00}:{seconds:00}";
        (DamageDealValueTxt.Content, DamageReceivedTxt.Content) = (info.DmgDeal.Format(), info.DmgReceived.Format());
        Rewards.GenerateRewards(
            [.. result.FullReward.Rewards, .. result.FullReward.Items.Select(piece => new Resource(TypeResources.Equipment, piece.Id, 1))], "×{0}");
        PlayerElo.SetHeroElo(info.CurrentMyPlayerHeroID, result.OldElo, isWin ? result.EloChange : -result.EloChange, DataAccountPlayer.Account.Info.Name,
            NetworkController.ConnectionHandler!.PlayerId);
        EnemyElo.SetHeroElo(info.CurrentEnemyHeroID, info.EnemyElo, isWin ? -result.EnemyChange : result.EnemyChange, info.EnemyName,
            ArenaGameplaySceneData.ArenaOpponentInfo!.PlayerId);
        Outlasted.ActiveSelf = ManagerModeBase.Instance?.HasEventEnded == true;
        Buttons.Alpha = 0;
        Buttons.Interactable = false;
        After(Wait.RealSeconds(ButtonDelaySeconds), () =>
        {
            Buttons.Interactable = true;
            Buttons.FadeTo(1, 0.3f).InRealTime();
        });
    }

    /// <summary>Returns to the arena screen.</summary>
    public override void Close() => ManagerModeBase.Instance?.BackMenu();
}
