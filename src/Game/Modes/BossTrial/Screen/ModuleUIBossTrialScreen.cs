using System.Numerics;

namespace Eightfold;

/// <summary>Screen of the boss trial with tabs for the battle, the ranking and the shop for medals.</summary>
public sealed class ModuleUIBossTrialScreen : ModuleNonAnimatorPanel
{
    private const float Scale = 100, Ceiling = 640;

    /// <summary>How far the boss's image moves to the left on the shop tab, in pixels.</summary>
    private const float Aside = 290;

    private const int Ranking = 1, Shop = 2;

    private Vector2 _middle;

    [FromTemplate] private Toggle[] Tabs { get; set; } = [];

    /// <summary>In the order of the tabs.</summary>
    [FromTemplate] private SceneObject[] Pages { get; set; } = [];

    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Skeleton Boss { get; set; } = null!;

    protected override void OnCreated()
    {
        _middle = Boss.Rect.AnchoredPosition;
        for (var i = 0; i < Tabs.Length; i++)
        {
            var page = i;
            Tabs[i].Changed.Add(isOn =>
            {
                if (isOn) Turn(page);
            });
        }
    }

    protected override void OnShow()
    {
        if (EventBossTrialData.Of(PlayerContext.Local, DifficultLevel.Normal) is { } trial)
        {
            Title.Content = trial.NameBoss;
            TowerRoom.Show(Boss,
                Loaders.EnemyInfoConfig.Get()!.GetEnemyInfo(EventBossTrialData.WavesOf(PlayerContext.Local, DifficultLevel.Normal)!.EnemyIds.Last())!,
                Scale, Ceiling);
        }
        var page = IsBack ? Array.FindIndex(Tabs, static tab => tab.On) : 0;
        Tabs[page].SetSilently(true);
        Turn(page);
    }

    private void Turn(int page)
    {
        for (var i = 0; i < Pages.Length; i++) Pages[i].ActiveSelf = i == page;
        Boss.Object.ActiveSelf = page != Ranking;
        Boss.Rect.AnchoredPosition = page == Shop ? _middle with { X = _middle.X - Aside } : _middle;
        MainMenuCanvas.ShowMoney(page == 0 ? TopBarLayout.Main : TopBarLayout.BossTrialShop);
    }
}
