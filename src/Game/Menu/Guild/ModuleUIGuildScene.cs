/*
 * Shows either the guild hall or the war map, and in the hall either the player's own guild or the
 * guild search, depending on whether guild details are present. Almost all changes end in
 * UpdateView, which redraws the screen from the account data and the fields for the search and the
 * selection. Searches send a request, and ShowFoundGuilds takes the answer, stores it and calls
 * UpdateView. While the screen is shown, one timer reloads the guild after reported changes and
 * another keeps the time left in the war current.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Guild screen: the player's guild and its war, or else a list of guilds to join.</summary>
public sealed class ModuleUIGuildScene : UnanimatedPanel
{
    private const float UpdateIntervalSeconds = 2;

    private CellList<GuildElement> _guildRows = null!;
    /// <summary>
    /// Serves both tabs: the rows show members or applications.
    /// </summary>
    private CellList<GuildMemberRow> _personRows = null!;
    /// <summary>
    /// Results of the last accepted search. They also record which guilds the player has applied
    /// to, so that the next results can reveal a refusal.
    /// </summary>
    private List<GuildSearchInfo> _foundGuilds = [];
    /// <summary>
    /// Null if nothing is selected. While the first request for recommended guilds is running, it
    /// is an empty object that isn't in the found guilds; otherwise it is one of them.
    /// </summary>
    private GuildSearchInfo? _selectedGuild;

    /// <summary>Text of the last search; empty for recommended guilds.</summary>
    private string _searchText = "";

    /// <summary>Name of the player's guild at the last refresh, to notice when the player has joined or left one.</summary>
    private string? _lastGuildName;

    /// <summary>Main view, with the player's guild or the guild search. The war map replaces it.</summary>
    [FromTemplate] private SceneObject Hall { get; set; } = null!;
    [FromTemplate] private Text Title { get; set; } = null!;
    [FromTemplate] private Image Banner { get; set; } = null!;
    [FromTemplate] private Text GuildName { get; set; } = null!;
    [FromTemplate] private Text SubtitleText { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private Button EditButton { get; set; } = null!;
    [FromTemplate] private Button ApplyButton { get; set; } = null!;
    [FromTemplate] private Text ApplyLabel { get; set; } = null!;
    [FromTemplate] private Button WarButton { get; set; } = null!;
    [FromTemplate] private Text WarState { get; set; } = null!;
    [FromTemplate] private Button LeaveButton { get; set; } = null!;

    /// <summary>Figure of the leader, or of another member if the player is the leader.</summary>
    [FromTemplate] private UiHeroFigure OtherMemberFigure { get; set; } = null!;

    [FromTemplate] private UiHeroFigure HeroFigure { get; set; } = null!;

    [FromTemplate] private SceneObject MembersPanel { get; set; } = null!;
    [FromTemplate] private Toggle MembersTab { get; set; } = null!;
    [FromTemplate] private Text MembersLabel { get; set; } = null!;
    [FromTemplate] private Toggle ApplicationsTab { get; set; } = null!;
    [FromTemplate] private SceneObject ApplicationsDot { get; set; } = null!;

    /// <summary>Key hints for switching tabs. They are hidden while there is only one tab.</summary>
    [FromTemplate] private SceneObject[] TabKeyHints { get; set; } = [];
    [FromTemplate] private ScrollView PersonView { get; set; } = null!;
    [FromTemplate] private Template PersonTemplate { get; set; } = null!;
    [FromTemplate] private SceneObject NoApplicationsText { get; set; } = null!;
    [FromTemplate] private Button RefuseAllButton { get; set; } = null!;

    [FromTemplate] private SceneObject GuildSearch { get; set; } = null!;
    [FromTemplate] private ScrollView Guilds { get; set; } = null!;
    [FromTemplate] private Template GuildTemplate { get; set; } = null!;
    [FromTemplate] private InputField SearchInput { get; set; } = null!;
    [FromTemplate] private SceneObject NoGuildsText { get; set; } = null!;

    [FromTemplate] private GuildWarMap WarMap { get; set; } = null!;

    private static PlayerGuild? OwnGuild => DataAccountPlayer.PlayerGuild;

    /// <summary>
    /// 0 without a connection.
    /// </summary>
    private static long PlayerId => NetworkController.ConnectionHandler?.PlayerId ?? 0;

    /// <summary>Searches for guilds by name. Without a name, it lists recommended guilds.</summary>
    public void OnClickSearch() => Search(SearchInput.Value.Trim());

    /// <summary>
    /// Also called by ShowGuildList to fill the list when it is still empty.
    /// </summary>
    public void ShowRecommendedGuilds()
    {
        SearchInput.Value = "";
        Search("");
    }

    public void OnClickAutoJoin() => IfJoinCooldownOver(GuildHandler.JoinAny);

    public void OnClickCreateGuild() =>
        IfJoinCooldownOver(() => MainMenuCanvas.Open<ModuleUICreateGuildPopup>(PanelType.CreateGuildPopup)?.InitData(guild: null));

    public void OnClickInfo() => MainMenuCanvas.Open<HelpTextPopup>(PanelType.HelpPopup)?.Show("guild_explanation".Localize());

    public void OpenWar()
    {
        // Activating the map resets its selection to the guild's current stage, so this comes
        // before Show draws the islands.
        WarMap.Object.ActiveSelf = true;
        Hall.ActiveSelf = false;
        WarMap.Show();
    }

    /// <summary>Returns from the war map to the guild hall, and from there leaves the screen.</summary>
    public override void Close()
    {
        if (WarMap.Object.ActiveSelf) OpenHall();
        else base.Close();
    }

    protected override void OnCreated()
    {
        _guildRows = new CellList<GuildElement>(GuildTemplate, Guilds.Content, cell => cell.Pressed = SelectGuild);
        _personRows = new CellList<GuildMemberRow>(PersonTemplate, PersonView.Content);
        foreach (var tab in (Toggle[])[MembersTab, ApplicationsTab]) tab.Changed.Add(isOn =>
        {
            // The handler is on both tabs. Ignoring the one that is turned off leaves a single
            // redraw for each switch.
            if (!isOn || !IsOpened) return;
            PersonView.ScrollTo(Vector2.Zero);
            UpdateView();
        });
        // If the guild refuses at once, the last search is repeated to bring the list up to date.
        // It uses the stored text, because the input may hold something that was typed but not
        // submitted.
        ApplyButton.Clicked.Add(_ => IfJoinCooldownOver(() => GuildHandler.Join(_selectedGuild!, () =>
        {
            // Disables the button without a new search. The flag also marks the application as
            // pending for the listener below and for ShowFoundGuilds.
            _selectedGuild!.HasApplied = true;
            UpdateView();
        }, refused: () => Search(_searchText))));
        WarButton.Clicked.Add(_ => OpenWar());
        // This button is visible only while the player has a guild, so the details are present
        // here.
        LeaveButton.Clicked.Add(_ => AskToLeave(OwnGuild!.GuildDetail!));
        EditButton.Clicked.Add(_ => MainMenuCanvas.Open<ModuleUICreateGuildPopup>(PanelType.CreateGuildPopup)?.InitData(OwnGuild!.GuildDetail));
        RefuseAllButton.Clicked.Add(_ => PopupManager.Instance.OpenNotification(
            "guild_sure_refuse_all".Localize(), GuildHandler.RejectAllApplications, isYesNo: true));
        SearchInput.Submitted.Add(_ => OnClickSearch());
        // While an application is pending, new guild data that still contains no guild triggers
        // the last search again. ShowFoundGuilds then compares the old and new results to find out
        // whether the application was refused.
        AccountSignals.PartsRequestAnswered.Listen(this, () =>
        {
            // The guild's master may have decided on the player's application.
            if (IsOpened && OwnGuild?.GuildDetail is null && _foundGuilds.Exists(guild => guild.HasApplied)) Search(_searchText);
        }, PlayerDataType.GUILD_BASIC_INFO);
    }

    protected override void OnShow()
    {
        MainMenuCanvas.ShowMoney(TopBarLayout.Main);
        Every(UpdateIntervalSeconds, () =>
        {
            // Reloads the guild only if the server has reported changes to the members, the applications or the guild war.
            if (OwnGuild is not { NeedsUpdate: true }
                && DataAccountPlayer.GuildApplicationList is not { NeedsReload: true }
                && LiveEvents.GuildWar.TypedProgress is not { IsOutdated: true })
                return;
            // The flags are cleared before the request, so that a change reported while it is
            // running can set them again for the next check.
            OwnGuild?.NeedsUpdate = false;
            DataAccountPlayer.GuildApplicationList?.NeedsReload = false;
            LiveEvents.GuildWar.TypedProgress?.IsOutdated = false;
            GuildHandler.Reload();
        });
        // The time left changes each second, while UpdateView runs only on events. The war map
        // updates its own text, so this is limited to the hall.
        Every(1, () =>
        {
            if (Hall.ActiveSelf && OwnGuild?.GuildDetail is not null) WarState.Content = GuildWarMap.DescribePhase();
        });
        // On a return to the screen, the tab, the search and the selection are kept. Otherwise
        // they are reset and the hall opens. The guild's name is stored at that point so that
        // UpdateView doesn't take it for a newly joined guild.
        if (IsReturning) UpdateView();
        else
        {
            MembersTab.On = true;
            (_foundGuilds, _selectedGuild, SearchInput.Value, _lastGuildName) = ([], null, "", OwnGuild?.GuildDetail?.GuildName);
            OpenHall();
        }
        // Other members may have fought in the meantime.
        GuildHandler.Reload();
        // The return from battle is checked first, so it is consumed even if the player has no
        // guild any more.
        if (GuildWarBattle.ConsumeReturnFromBattle() && OwnGuild?.GuildDetail is not null) OpenWar();
    }

    protected internal override void OnAccountReloaded() => UpdateView();

    /// <summary>Asks for confirmation. The text depends on whether the player is the last member or the leader.</summary>
    private static void AskToLeave(GuildDetail guild) => PopupManager.Instance.OpenNotification(UtilityGame.Format(
        (guild.AllMembers.Count == 1 ? "guild_sure_end" : guild.LeaderId == PlayerId ? "guild_sure_leave_lead" : "guild_sure_leave").Localize(),
        RichText.Escape(guild.GuildName)), GuildHandler.Leave, isYesNo: true);

    /// <summary>
    /// The map has to be inactive before UpdateView runs. UpdateView calls this method when the map
    /// is active without a guild, so the two would otherwise call each other endlessly.
    /// </summary>
    private void OpenHall()
    {
        WarMap.Object.ActiveSelf = false;
        Hall.ActiveSelf = true;
        UpdateView();
    }

    /// <summary>Runs an action, unless the player has left a guild too recently to join or create one.</summary>
    private static void IfJoinCooldownOver(Action action)
    {
        // The account can have a guild record without guild details, and the cooldown of a player
        // who is in no guild is read from it. Without a record there is no wait.
        var secondsLeft = OwnGuild is { } own ? AssetPaths.GuildConfigData.Get()!.JoinCooldownOf(own, GameManager.GetCurrentTime()) : 0;
        if (secondsLeft == 0) action();
        else PopupManager.Instance.OpenNotification(UtilityGame.Format("guild_wait".Localize(), TimeHelper.FormatTime(secondsLeft)));
    }

    private void Search(string text)
    {
        // Stored so that the same search can be repeated after a refusal or new guild data.
        _searchText = text;
        if (text.Length > 0) GuildHandler.Search(text, ShowFoundGuilds);
        else GuildHandler.Recommend(ShowFoundGuilds);
    }

    /// <summary>
    /// Takes the answer to a search or to a request for recommendations. The old list is compared
    /// with the new one before it is replaced. A guild counts as having refused only if it is
    /// listed again without the application; if it is merely missing from the results, no message
    /// appears.
    /// </summary>
    private void ShowFoundGuilds(List<GuildSearchInfo> guilds)
    {
        // Ignores the results if an application has just been decided: the new guild data is still missing. The search is repeated afterwards.
        if (OwnGuild is { NeedsUpdate: true } && _foundGuilds.Exists(applied => applied.HasApplied)) return;
        // The application isn't pending any more, and the player is in no guild: it was refused.
        if (OwnGuild?.GuildDetail is null
            && _foundGuilds.Find(applied =>
                applied.HasApplied && guilds.Exists(guild => guild.GuildId == applied.GuildId && !guild.HasApplied)) is { } refusedGuild)
            Toasts.Show(UtilityGame.Format("guild_refused".Localize(), RichText.Escape(refusedGuild.GuildName)));
        // Finds the selection by id, so it survives a refresh that brings new objects. If guild 7
        // was selected and the results are 3, 7 and 9, it stays selected and the list keeps its
        // position. If they are 3 and 9, guild 3 is selected and the list scrolls to the top.
        var sameGuild = guilds.Find(guild => guild.GuildId == _selectedGuild?.GuildId);
        if (sameGuild is null) Guilds.ScrollTo(Vector2.Zero);
        (_foundGuilds, _selectedGuild) = (guilds, sameGuild ?? guilds.FirstOrDefault());
        UpdateView();
    }

    private void SelectGuild(GuildSearchInfo guild)
    {
        _selectedGuild = guild;
        UpdateView();
    }

    private void UpdateView()
    {
        // Answers and signals can arrive while the panel isn't open.
        if (!IsOpened) return;
        var guild = OwnGuild?.GuildDetail;
        // Null stands for no guild, so joining (null to a name) and leaving (a name to null) both
        // count as a change. The reset below also lets ShowGuildList request new recommendations.
        if (guild?.GuildName != _lastGuildName)
        {
            _lastGuildName = guild?.GuildName;
            // Search results from before the player joined or left a guild are outdated.
            (_foundGuilds, _selectedGuild, SearchInput.Value) = ([], null, "");
        }
        Title.Key = guild is null ? "guild_find" : "guild_title";
        (MembersPanel.ActiveSelf, GuildSearch.ActiveSelf) = (guild is not null, guild is null);
        (ApplyButton.Object.ActiveSelf, WarButton.Object.ActiveSelf, LeaveButton.Object.ActiveSelf) = (guild is null, guild is not null, guild is not null);
        // Without a guild the left side is null, which equals no player id, so the button is
        // hidden.
        EditButton.Object.ActiveSelf = guild?.LeaderId == PlayerId;
        HeroFigure.Show(DataAccountPlayer.PlayerHeroes?.SelectedHeroId ?? 0);
        if (guild is null) ShowGuildList();
        else ShowOwnGuild(guild);
        // Keeps an open map up to date, and returns to the hall if the guild is gone.
        if (WarMap.Object.ActiveSelf)
            if (guild is null) OpenHall();
            else WarMap.Show();
    }

    private void ShowGuildList()
    {
        // The input must be empty too: a search by name that found nothing keeps its text, and its
        // empty result isn't replaced by recommendations.
        if (_foundGuilds.Count == 0 && _selectedGuild is null && SearchInput.Value.Length == 0)
        {
            // An empty selection marks the request as sent. The response refreshes the screen.
            _selectedGuild = new GuildSearchInfo();
            ShowRecommendedGuilds();
        }
        _guildRows.Show(_foundGuilds, (cell, guild) => cell.Show(guild, guild == _selectedGuild));
        // Stays hidden while the first request is running, because the selection isn't null then.
        NoGuildsText.ActiveSelf = _foundGuilds.Count == 0 && _selectedGuild is null;
        // The empty object that marks a running request isn't in the list, so it counts as no
        // selection: the banner is hidden and the button disabled.
        var selected = _foundGuilds.Contains(_selectedGuild!) ? _selectedGuild : null;
        Banner.Object.ActiveSelf = selected is not null;
        OtherMemberFigure.Object.ActiveSelf = false;
        Banner.Sprite = IconHelper.GetGuildIcon(selected?.EmblemId ?? 1);
        (GuildName.Content, Description.Content) =
            (RichText.Escape(selected?.GuildName ?? ""), RichText.Escape(GuildDetail.LocalizeDescription(selected?.GuildDescription ?? "")));
        SubtitleText.Content = selected is null ? "" : UtilityGame.Format("guild_led_by".Localize(), RichText.Escape(selected.GuildMasterName));
        ApplyButton.Interactable = selected is { HasApplied: false, IsFull: false };
        // A pending application takes precedence over the access rule, so a private guild the
        // player has applied to shows "guild_applied", not "guild_apply".
        ApplyLabel.Key = selected is { HasApplied: true } ? "guild_applied" : selected is { IsPublic: false } ? "guild_apply" : "guild_join";
    }

    private void ShowOwnGuild(GuildDetail guild)
    {
        Banner.Object.ActiveSelf = true;
        Banner.Sprite = IconHelper.GetGuildIcon(guild.EmblemId);
        (GuildName.Content, SubtitleText.Content) = (RichText.Escape(guild.GuildName), $"ID {guild.GuildId}");
        Description.Content = RichText.Escape(GuildDetail.LocalizeDescription(guild.GuildDescription));
        WarState.Content = GuildWarMap.DescribePhase();
        // True sorts after false, so the descending order puts the leader first; the others follow
        // in their own order. The search below therefore finds the leader, or the next member if
        // the player leads the guild.
        var members = guild.AllMembers.Values.OrderByDescending(member => member.PlayerId == guild.LeaderId).ThenBy(member => member).ToList();
        if (members.Find(member => member.PlayerId != PlayerId) is { Heroes.Count: > 0 } otherMember)
            OtherMemberFigure.Show(otherMember.Heroes[0].HeroId, previewHero: otherMember.Heroes[0]);
        OtherMemberFigure.Object.ActiveSelf = members.Count > 1;
        MembersLabel.Content = UtilityGame.Format("guild_members".Localize(), members.Count, AssetPaths.GuildConfigData.Get()!.MaxMembers);
        // Only the leader of a private guild gets this tab.
        ApplicationsTab.Object.ActiveSelf = guild.LeaderId == PlayerId && !guild.IsPublic;
        foreach (var key in TabKeyHints) key.ActiveSelf = ApplicationsTab.Object.ActiveSelf;
        // If the tab disappears, for example after the player has handed over the lead, the list
        // must not stay on the applications.
        if (!ApplicationsTab.Object.ActiveSelf) MembersTab.On = true;
        var applications = DataAccountPlayer.GuildApplicationList?.Applications ?? [];
        if (MembersTab.On) _personRows.Show(members, (cell, member) => cell.Show(member, member.PlayerId == guild.LeaderId));
        else _personRows.Show(applications, (cell, application) => cell.Show(application));
        ApplicationsDot.ActiveSelf = applications.Count > 0;
        NoApplicationsText.ActiveSelf = !MembersTab.On && applications.Count == 0;
        RefuseAllButton.Object.ActiveSelf = !MembersTab.On && applications.Count > 0;
    }
}
