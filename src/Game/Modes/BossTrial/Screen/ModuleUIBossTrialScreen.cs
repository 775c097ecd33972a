using System.Numerics;

namespace Eightfold;

/// <summary>Screen of the boss trial with tabs for the battle, the ranking and the shop for medals.</summary>
public sealed class ModuleUIBossTrialScreen : UnanimatedPanel
{
    private const float BossScale = 100, MaxBossHeight = 640;

    /// <summary>How far the boss's image moves to the left on the shop tab, in pixels.</summary>
    private const float ShopBossOffset = 290;

    private const int RankingPage = 1, ShopPage = 2;

    private Vector2 _bossPosition;

    [FromTemplate] private Toggle[] Tabs { get; set; } = [];

    /// <summary>Pages of the tabs, in the order of the tabs.</summary>
    [FromTemplate] private SceneObject[] Pages { get; set; } = [];

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Skeleton Boss { get; set; } = null!;

    protected override void OnCreated()
    {
        _bossPosition = Boss.Rect.AnchoredPosition;
        for (var i = 0; i < Tabs.Length; i++)
        {
            var page = i;
            Tabs[i].Changed.Add(isOn =>
            {
                if (isOn) ShowPage(page);
            });
        }
    }

    protected override void OnShow()
    {
        if (EventBossTrialData.FindLatest(PlayerContext.Local, DifficultyLevel.Normal) is { } trial)
        {
            Title.Content = trial.BossName;
            TowerRoom.Show(Boss,
                Loaders.EnemyInfoConfig.Get()!.GetEnemyInfo(EventBossTrialData.WavesOf(PlayerContext.Local, DifficultyLevel.Normal)!.EnemyIds.Last())!,
                BossScale, MaxBossHeight);
        }
        var page = IsReturning ? Array.FindIndex(Tabs, static tab => tab.On) : 0;
        Tabs[page].SetSilently(true);
        ShowPage(page);
    }

    private void ShowPage(int page)
    {
        for (var i = 0; i < Pages.Length; i++) Pages[i].ActiveSelf = i == page;
        Boss.Object.ActiveSelf = page != RankingPage;
        Boss.Rect.AnchoredPosition = page == ShopPage ? _bossPosition with { X = _bossPosition.X - ShopBossOffset } : _bossPosition;
        MainMenuCanvas.ShowMoney(page == 0 ? TopBarLayout.Main : TopBarLayout.BossTrialShop);
    }
}
