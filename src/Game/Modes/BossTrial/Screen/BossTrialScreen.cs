using System.Numerics;

namespace Eightfold;

/// <summary>Screen of the boss trial with tabs for the battle, the ranking and the shop for medals.</summary>
public sealed class BossTrialScreen : UnanimatedPanel
{
    /// <summary>How far the boss's image moves to the left on the shop tab, in pixels.</summary>
    private const float ShopBossOffset = 290;

    private const int RankingPageIndex = 1, ShopPageIndex = 2;

    private Vector2 _bossPosition;

    [FromTemplate] private Toggle[] Tabs { get; set; } = [];

    /// <summary>Pages of the tabs, in the order of the tabs.</summary>
    [FromTemplate] private SceneObject[] Pages { get; set; } = [];

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private EnemyLineup Boss { get; set; } = null!;

    protected override void OnCreated()
    {
        _bossPosition = Boss.Rect.AnchoredPosition;
        for (var i = 0; i < Tabs.Length; i++)
        {
            var pageIndex = i;
            Tabs[i].Changed.Add(isOn =>
            {
                if (isOn) ShowPage(pageIndex);
            });
        }
    }

    protected override void OnShow()
    {
        if (EventBossTrialData.FindLatest(PlayerContext.Local, DifficultyLevel.Normal) is { } trial)
        {
            Title.Content = trial.BossName;
            Boss.Show([EventBossTrialData.WavesOf(PlayerContext.Local, DifficultyLevel.Normal)!.EnemyIds.Last()]);
        }
        var pageIndex = IsReturning ? Array.FindIndex(Tabs, static tab => tab.On) : 0;
        Tabs[pageIndex].SetSilently(true);
        ShowPage(pageIndex);
    }

    private void ShowPage(int pageIndex)
    {
        for (var i = 0; i < Pages.Length; i++) Pages[i].ActiveSelf = i == pageIndex;
        Boss.Object.ActiveSelf = pageIndex != RankingPageIndex;
        Boss.Rect.AnchoredPosition = pageIndex == ShopPageIndex ? _bossPosition with { X = _bossPosition.X - ShopBossOffset } : _bossPosition;
        MainMenuCanvas.ShowMoney(pageIndex == 0 ? TopBarLayout.Main : TopBarLayout.BossTrialShop);
    }
}
