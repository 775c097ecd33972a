using System.Reflection;
using Newtonsoft.Json;
using Newtonsoft.Json.Converters;
using Newtonsoft.Json.Serialization;

namespace Eightfold;

/// <summary>Shows every part of the account as it arrived, and the boards of the best. <c>./play --scene account</c></summary>
public sealed class AccountPage : SceneComponent
{
    private static readonly JsonSerializerSettings Readable = new()
    {
        ContractResolver = new MemberNames(),
        Converters = [new StringEnumConverter()],
        Formatting = Formatting.Indented,
    };

    private readonly SortedDictionary<string, string> _parts = [];

    [FromTemplate] private SceneObject Parts { get; set; } = null!;

    [FromTemplate] private Text Title { get; set; } = null!;

    [FromTemplate] private Text Content { get; set; } = null!;

    protected override void OnCreated()
    {
        this.RegisterListener(EventID.GetDataPlayer, (_, answer) =>
        {
            foreach (var (type, record) in ((PlayerDataInbound)answer!).Data) Add(type.ToString(), record);
            NetworkController.RankingHandler!.GetRankingData(Enum.GetValues<RankingType>());
        });
        this.RegisterListener(EventID.GetGameRanking, (_, answer) =>
        {
            foreach (var (type, board) in ((GameRankingInbound)answer!).Data) Add(type.ToString(), board);
        });
    }

    private void Add(string name, object record)
    {
        if (_parts.TryAdd(name, "")) AddButton(name);
        _parts[name] = JsonConvert.SerializeObject(record, Readable);
        if (_parts.Count == 1) Show(name);
    }

    private void AddButton(string name)
    {
        var button = World.Assets.Template("ui/developer/part_button")!.Create(Parts.Transform);
        button.Child("label")!.Get<Text>()!.Value = name;
        button.Get<Button>()!.Clicked.Add(_ => Show(name));
    }

    private void Show(string name)
    {
        Title.Value = name;
        Content.Value = _parts[name];
    }

    /// <summary>Members by their names in the code, not by the numbers under which they travel.</summary>
    private sealed class MemberNames : DefaultContractResolver
    {
        protected override JsonProperty CreateProperty(MemberInfo member, MemberSerialization serialization)
        {
            var property = base.CreateProperty(member, serialization);
            property.PropertyName = member.Name;
            return property;
        }
    }
}
