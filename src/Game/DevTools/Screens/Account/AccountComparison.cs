namespace Eightfold;

/// <summary>What client and server count each on their own: it has to come to the same.</summary>
internal sealed class AccountComparison
{
    private readonly Dictionary<string, string> _parts = [];

    public static AccountComparison Take()
    {
        var comparison = new AccountComparison();
        var (info, heroes, bag) = (DataAccountPlayer.PlayerBasicInfo!, DataAccountPlayer.PlayerHeroes!, DataAccountPlayer.PlayerInventory!);
        comparison.Add("level", info.Level);
        // What comes back by itself has grown in the meantime.
        comparison.Add("money", info.Money.Where(money => money.Key is not (MoneyType.Stamina or MoneyType.PVPTicket) && money.Value != 0).OrderBy(money => money.Key));
        comparison.Add("main hero", heroes.SelectedHero);
        // What a hero can by nature, only battles write down.
        foreach (var hero in heroes.Heroes)
            comparison.Add($"hero {hero.HeroId}", (hero.Level, hero.Exp, hero.Skills.Where(skill => skill.Key != 0).OrderBy(skill => skill.Key)));
        comparison.Add("equipment", bag.Equipments.OrderBy(piece => piece.UId));
        comparison.Add("things", (bag.EnhanceCrystal.OrderBy(count => count.Key), bag.Runes.OrderBy(count => count.Key), bag.ChestItems.OrderBy(count => count.Key)));
        comparison.Add("claimed quests", DataAccountPlayer.PlayerQuest!.QuestProgress.Ids(QuestState.Claimed).Order());
        comparison.Add("mails", DataAccountPlayer.PlayerMailbox!.PlayerMails.Select(mail => (mail.Id, mail.State)));
        return comparison;
    }

    /// <summary>The names of what is another one there.</summary>
    public List<string> To(AccountComparison other) =>
        [.. _parts.Keys.Union(other._parts.Keys).Where(name => _parts.GetValueOrDefault(name) != other._parts.GetValueOrDefault(name))];

    private void Add<T>(string name, T part) => _parts[name] = Json.Write(part!);
}
