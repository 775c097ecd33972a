using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// A kind of battle into which the server lets players: what that takes, what a victory pays, and what it leaves in their
/// records. Client and server read the same row of <see cref="BattleModes"/>: the server settles it, and then the client.
/// </summary>
/// <param name="type">Also whose team fights.</param>
public abstract class BattleMode(TypeMode type)
{
    public TypeMode Type => type;

    public required OpCode Start { get; init; }

    public required OpCode Win { get; init; }

    /// <summary>Null where <see cref="Win"/> tells both ends, and <see cref="IsVictory"/> which of them it was.</summary>
    public OpCode? Lose { get; init; }

    /// <summary>Null where who has fallen stays down.</summary>
    public OpCode? Revive { get; init; }

    /// <summary>Leads from a victory straight into the next place, which is paid already; null where one goes home in between.</summary>
    public OpCode? GoOn { get; init; }

    /// <summary>Tells on the way how far it has come, for who never reaches the end; null where that counts for nothing.</summary>
    public OpCode? Save { get; init; }

    /// <summary>What has to be open for it; null for what a player has from the beginning, and for what opens in a way of its own.</summary>
    public FeatureType? Gate { get; init; }

    /// <summary>What adverts pay again after a victory.</summary>
    public Encore[] Encores { get; init; } = [];

    /// <summary>Who wants to go where.</summary>
    public abstract BattleWish ReadWish(ByteBuf body);

    /// <param name="place">Where the server has let the player in: not every message says it.</param>
    public abstract CompleteCampaignMessage ReadResult(ByteBuf body, BattlePlace place);

    /// <summary>Whether a victory can have come about like that.</summary>
    public virtual bool IsVictory(CompleteCampaignMessage result) => true;

    /// <summary>Whether so much can have been done since it began.</summary>
    public virtual bool IsPossible(Buyer player, CompleteCampaignMessage result, long seconds) => true;

    /// <summary>What it takes to be let in, or why nobody is.</summary>
    public abstract Deal Enter(Buyer player, BattleWish wish);

    /// <summary>What a victory pays, as long as it isn't written down.</summary>
    public abstract IEnumerable<Resource> Spoils(Buyer player, BattlePlace place, int variant = 0);

    /// <summary>What a victory brings beside that, if luck will have it.</summary>
    public virtual Resource? Find(Buyer player, BattlePlace place, Random dice) => null;

    /// <summary>Writes a victory down.</summary>
    public abstract void Conquer(Buyer player, BattlePlace place, CompleteCampaignMessage result);

    /// <summary>Writes down how far it has come.</summary>
    public virtual void Keep(Buyer player, CompleteCampaignMessage result) { }

    /// <summary>What was written down on the way waits to be paid, though nobody fights any more.</summary>
    public virtual bool IsKept(Buyer player) => false;

    /// <summary>It is lost, or given up for another battle.</summary>
    public virtual void Fail(Buyer player) { }

    /// <summary>What quests hear of it once it is over, beside what was done in the fight. A victory isn't written down yet.</summary>
    public abstract IEnumerable<Deed> Deeds(Buyer player, CompleteCampaignMessage result, bool isWon);

    /// <summary>What the answer to <see cref="Start"/> says, let in or not.</summary>
    public virtual void TellStart(ByteBuf answer, Buyer player, long battle) => answer.PutLong(battle);

    /// <summary>What the answer to <see cref="Win"/> says. Where that tells both ends, a defeat is answered alike, with nothing earned.</summary>
    public virtual void TellVictory(ByteBuf answer, Buyer player, FullReward pay) => answer.PutJson(pay);

    /// <summary>What was begun in another one leads nowhere any more.</summary>
    public virtual long SeasonOf(Buyer player) => 0;

    /// <summary>What it takes to stand up again.</summary>
    public virtual ReviveConfig? Revival(Buyer player) => null;
}

/// <param name="Id">The full number of a stage, or a floor.</param>
/// <param name="Difficulty">Where that isn't part of the number.</param>
public readonly record struct BattlePlace([property: JsonProperty("0")] int Id, [property: JsonProperty("1")] DifficultLevel Difficulty = default);

/// <param name="Heroes">Null where the message doesn't name them.</param>
/// <param name="IsWatchAds">An advert pays for it, and makes the heroes stronger. Null where the answer says nothing about that.</param>
public sealed record BattleWish(BattlePlace Place, List<int>? Heroes = null, bool? IsWatchAds = null);

/// <param name="Target">Which hero or stage.</param>
public readonly record struct Deed(QuestType Done, long Amount = 1, int Target = BaseQuestData.AnyTarget);

/// <summary>After a victory, an advert pays a part of it again, or several times; each part once.</summary>
/// <param name="Part">What of it.</param>
public sealed record Encore(OpCode OpCode, Predicate<Resource> Part)
{
    /// <summary>Which victory is meant.</summary>
    public required Func<ByteBuf, BattlePlace> Read { get; init; }

    /// <summary>How many times over it is paid then; 1 where that isn't offered.</summary>
    public required Func<Buyer, BattlePlace, int> Times { get; init; }

    /// <summary>Another one was watched.</summary>
    public Action<IAccount> Count { get; init; } = static _ => { };
}
