using System.Numerics;

namespace Eightfold;

/// <summary>Guild screen: the player's guild and its war, or else a list of guilds to join.</summary>
public sealed class ModuleUIGuildScene : ModuleNonAnimatorPanel
{
    private const float SecondsOfPatience = 2;

    private CellList<GuildElement> _guilds = null!;
    private CellList<GuildHomeElement> _people = null!;
    private List<GuildSearchInfo> _found = [];
    private GuildSearchInfo? _picked;

    /// <summary>Name of the player's guild at the last refresh, to notice when the player has joined or left one.</summary>
    private string? _own;

    [FromTemplate] private SceneObject Hall { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Image Banner { get; set; } = null!;
    [FromTemplate] private Text GuildName { get; set; } = null!;
    [FromTemplate] private Text Note { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Button EditButton { get; set; } = null!;
    [FromTemplate] private Button ApplyButton { get; set; } = null!;
    [FromTemplate] private Text ApplyLabel { get; set; } = null!;
    [FromTemplate] private Button WarButton { get; set; } = null!;
    [FromTemplate] private Text WarState { get; set; } = null!;
    [FromTemplate] private Button LeaveButton { get; set; } = null!;

    /// <summary>Figure of the leader, or of another member if the player is the leader.</summary>
    [FromTemplate] private SkinGraphicUIPlayer Master { get; set; } = null!;

    [FromTemplate] private SkinGraphicUIPlayer Hero { get; set; } = null!;

    [FromTemplate] private SceneObject Home { get; set; } = null!;
    [FromTemplate] private Toggle MembersTab { get; set; } = null!;
    [FromTemplate] private Text MembersLabel { get; set; } = null!;
    [FromTemplate] private Toggle ApplicationsTab { get; set; } = null!;
    [FromTemplate] private SceneObject ApplicationsDot { get; set; } = null!;

    /// <summary>Key hints for switching tabs. They are hidden while there is only one tab.</summary>
    [FromTemplate] private SceneObject[] TabKeys { get; set; } = [];
    [FromTemplate] private ScrollView People { get; set; } = null!;
    [FromTemplate] private Template PersonTemplate { get; set; } = null!;
    [FromTemplate] private SceneObject NobodyAsks { get; set; } = null!;
    [FromTemplate] private Button RefuseAll { get; set; } = null!;

    [FromTemplate] private SceneObject Search { get; set; } = null!;
    [FromTemplate] private ScrollView Guilds { get; set; } = null!;
    [FromTemplate] private Template GuildTemplate { get; set; } = null!;
    [FromTemplate] private InputField SearchInput { get; set; } = null!;
    [FromTemplate] private SceneObject NobodyFound { get; set; } = null!;

    [FromTemplate] private GuildWarMap War { get; set; } = null!;

    private static PlayerGuild? Own => DataAccountPlayer.PlayerGuild;

    private static long Player => NetworkController.ConnectionHandler?.PlayerId ?? 0;

    public void OnClickSearch()
    {
        if (SearchInput.Value.Trim() is { Length: > 0 } text) GuildHandler.Search(text, ShowFound);
        else OnClickRefresh();
    }

    public void OnClickRefresh() => GuildHandler.Recommend(ShowFound);

    public void OnClickAutoJoin() => IfFree(GuildHandler.JoinAny);

    public void OnClickCreateGuild() => IfFree(() => MainMenuCanvas.Open<ModuleUICreateGuildPopup>(MainMenuPanelType.CreateGuildPopup)?.InitData(guild: null));

    public void OnClickInfo() => MainMenuCanvas.Open<ModuleUIBigDetail>(MainMenuPanelType.BigDetail)?.Show("guild_explanation".Localize());

    public void OpenWar()
    {
        War.Object.ActiveSelf = true;
        Hall.ActiveSelf = false;
        War.Show();
    }

    /// <summary>Returns from the war map to the guild hall, and from there leaves the screen.</summary>
    public override void Close()
    {
        if (War.Object.ActiveSelf) OpenHall();
        else base.Close();
    }

    protected override void OnCreated()
    {
        _guilds = new CellList<GuildElement>(GuildTemplate, Guilds.Content, cell => cell.Picked = Pick);
        _people = new CellList<GuildHomeElement>(PersonTemplate, People.Content);
        foreach (var tab in (Toggle[])[MembersTab, ApplicationsTab]) tab.Changed.Add(isOn =>
        {
            if (!isOn || !IsOpened) return;
            People.ScrollTo(Vector2.Zero);
            Refresh();
        });
        ApplyButton.Clicked.Add(_ => IfFree(() => GuildHandler.Join(_picked!, () =>
        {
            _picked!.IsApplied = true;
            Refresh();
        }, refused: OnClickSearch)));
        WarButton.Clicked.Add(_ => OpenWar());
        LeaveButton.Clicked.Add(_ => AskToLeave(Own!.GuildDetail!));
        EditButton.Clicked.Add(_ => MainMenuCanvas.Open<ModuleUICreateGuildPopup>(MainMenuPanelType.CreateGuildPopup)?.InitData(Own!.GuildDetail));
        RefuseAll.Clicked.Add(_ => PopupManager_uGUI.Instance.OpenNotification(
            "guild_sure_refuse_all".Localize(), GuildHandler.RefuseAll, isYesNo: true));
        SearchInput.Submitted.Add(_ => OnClickSearch());
        AccountSignals.GetDataPlayer.Listen(this, Refresh, PlayerDataType.GUILD_BASIC_INFO);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        Every(SecondsOfPatience, () =>
        {
            // The server has reported changes to the members, the applications or the guild war.
            if (Own is not { IsNeedUpdate: true }
                && DataAccountPlayer.PlayerGuildApplication is not { IsNeedUpdate: true }
                && LiveEvents.GuildWar.Player is not { IsNeedUpdate: true }) return;
            Own?.IsNeedUpdate = false;
            DataAccountPlayer.PlayerGuildApplication?.IsNeedUpdate = false;
            LiveEvents.GuildWar.Player?.IsNeedUpdate = false;
            GuildHandler.Renew();
            if (Own?.GuildDetail is null) OnClickSearch();
        });
        Every(1, () =>
        {
            if (Hall.ActiveSelf && Own?.GuildDetail is not null) WarState.Content = GuildWarMap.Tell();
        });
        if (IsBack) Refresh();
        else
        {
            MembersTab.On = true;
            (_found, _picked, SearchInput.Value, _own) = ([], null, "", Own?.GuildDetail?.GuildName);
            OpenHall();
        }
        // Other members may have fought in the meantime.
        GuildHandler.Renew();
        if (ManagerGuildMode.TakeReturn() && Own?.GuildDetail is not null) OpenWar();
    }

    /// <summary>Asks for confirmation. The text depends on whether the player is the last member or the leader.</summary>
    private static void AskToLeave(GuildDetail guild) => PopupManager_uGUI.Instance.OpenNotification(UtilityGame.Format(
        (guild.AllMembers.Count == 1 ? "guild_sure_end" : guild.LeaderId == Player ? "guild_sure_leave_lead" : "guild_sure_leave").Localize(),
        RichText.Escape(guild.GuildName)), GuildHandler.Leave, isYesNo: true);

    private void OpenHall()
    {
        War.Object.ActiveSelf = false;
        Hall.ActiveSelf = true;
        Refresh();
    }

    /// <summary>Runs an action, unless the player has left a guild too recently to join or create one.</summary>
    private static void IfFree(Action then)
    {
        var left = Own is { } own ? Loaders.GuildConfigData.Get()!.JoinCooldownOf(own, GameManager.GetCurrentTime()) : 0;
        if (left == 0) then();
        else PopupManager_uGUI.Instance.OpenNotification(UtilityGame.Format("guild_wait".Localize(), TimeHelper.ToTimeSpanString(left)));
    }

    private void ShowFound(List<GuildSearchInfo> guilds)
    {
        // An application has been decided, but the new guild data hasn't arrived. The search is repeated afterwards.
        if (Own is { IsNeedUpdate: true } && _found.Exists(asked => asked.IsApplied)) return;
        // The application isn't pending any more, and the player is in no guild: it was refused.
        if (Own?.GuildDetail is null
            && _found.Find(asked => asked.IsApplied && guilds.Exists(guild => guild.GuildId == asked.GuildId && !guild.IsApplied)) is { } refusing)
            AndroidUtils.ShowToast(UtilityGame.Format("guild_refused".Localize(), RichText.Escape(refusing.GuildName)));
        var kept = guilds.Find(guild => guild.GuildId == _picked?.GuildId);
        if (kept is null) Guilds.ScrollTo(Vector2.Zero);
        (_found, _picked) = (guilds, kept ?? guilds.FirstOrDefault());
        Refresh();
    }

    private void Pick(GuildSearchInfo guild)
    {
        _picked = guild;
        Refresh();
    }

    private void Refresh()
    {
        if (!IsOpened) return;
        var guild = Own?.GuildDetail;
        if (guild?.GuildName != _own)
        {
            _own = guild?.GuildName;
            // Search results from before the player joined or left a guild are outdated.
            (_found, _picked, SearchInput.Value) = ([], null, "");
        }
        Title.Key = guild is null ? "guild_find" : "guild_title";
        (Home.ActiveSelf, Search.ActiveSelf) = (guild is not null, guild is null);
        (ApplyButton.Object.ActiveSelf, WarButton.Object.ActiveSelf, LeaveButton.Object.ActiveSelf) = (guild is null, guild is not null, guild is not null);
        EditButton.Object.ActiveSelf = guild?.LeaderId == Player;
        Hero.Show(DataAccountPlayer.PlayerHeroes?.SelectedHero ?? 0);
        if (guild is null) ShowOthers();
        else ShowOwn(guild);
        if (War.Object.ActiveSelf)
            if (guild is null) OpenHall();
            else War.Show();
    }

    private void ShowOthers()
    {
        if (_found.Count == 0 && _picked is null && SearchInput.Value.Length == 0)
        {
            // An empty selection marks the request as sent. The response refreshes the screen.
            _picked = new GuildSearchInfo();
            OnClickRefresh();
        }
        _guilds.Show(_found, (cell, guild) => cell.Show(guild, guild == _picked));
        NobodyFound.ActiveSelf = _found.Count == 0 && _picked is null;
        var picked = _found.Contains(_picked!) ? _picked : null;
        Banner.Object.ActiveSelf = picked is not null;
        Master.Object.ActiveSelf = false;
        Banner.Sprite = IconHelper.GetGuildIconSprite(picked?.Avatar ?? 1);
        (GuildName.Content, Description.Content) =
            (RichText.Escape(picked?.GuildName ?? ""), RichText.Escape(GuildDetail.Describe(picked?.GuildDescription ?? "")));
        Note.Content = picked is null ? "" : UtilityGame.Format("guild_led_by".Localize(), RichText.Escape(picked.GuildMasterName));
        ApplyButton.Interactable = picked is { IsApplied: false, IsFull: false };
        ApplyLabel.Key = picked is { IsApplied: true } ? "guild_applied" : picked is { IsPublic: false } ? "guild_apply" : "guild_join";
    }

    private void ShowOwn(GuildDetail guild)
    {
        Banner.Object.ActiveSelf = true;
        Banner.Sprite = IconHelper.GetGuildIconSprite(guild.Avatar);
        (GuildName.Content, Note.Content) = (RichText.Escape(guild.GuildName), $"ID {guild.GuildId}");
        Description.Content = RichText.Escape(GuildDetail.Describe(guild.GuildDescription));
        WarState.Content = GuildWarMap.Tell();
        var members = guild.AllMembers.Values.OrderByDescending(member => member.PlayerId == guild.LeaderId).ThenBy(member => member).ToList();
        if (members.Find(member => member.PlayerId != Player) is { Heroes.Count: > 0 } master)
            Master.Show(master.Heroes[0].HeroId, previewHero: master.Heroes[0]);
        Master.Object.ActiveSelf = members.Count > 1;
        MembersLabel.Content = UtilityGame.Format("guild_members".Localize(), members.Count, Loaders.GuildConfigData.Get()!.GuildMaxMember);
        ApplicationsTab.Object.ActiveSelf = guild.LeaderId == Player && !guild.IsPublic;
        foreach (var key in TabKeys) key.ActiveSelf = ApplicationsTab.Object.ActiveSelf;
        if (!ApplicationsTab.Object.ActiveSelf) MembersTab.On = true;
        var applications = DataAccountPlayer.PlayerGuildApplication?.AllApplications ?? [];
        if (MembersTab.On) _people.Show(members, (cell, member) => cell.Show(member, member.PlayerId == guild.LeaderId));
        else _people.Show(applications, (cell, application) => cell.Show(application));
        ApplicationsDot.ActiveSelf = applications.Count > 0;
        NobodyAsks.ActiveSelf = !MembersTab.On && applications.Count == 0;
        RefuseAll.Object.ActiveSelf = !MembersTab.On && applications.Count > 0;
    }
}
