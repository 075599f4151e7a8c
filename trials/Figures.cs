using System.Collections;
using System.Reflection;

namespace Vantrel.Trials;

/// <summary>
/// Opens pages while time stands still, and compares what all responses say about the same player, club, match or
/// manager.
/// </summary>
sealed class Figures : Trial
{
    const int ActionsPerPage = 6;

    static readonly Type[] comparedTypes =
    [
        typeof(Player),
        typeof(Team),
        typeof(Match),
        typeof(User),
        typeof(League),
        typeof(Core.Alliance),
    ];

    public override string Question => "Are everybody's figures the same on all pages?";

    public override void Run(TrialSession session)
    {
        var said = new Dictionary<(Type, int, string), (object Value, string Where)>();
        var seat = session.StartGame();
        seat.ResponseReceived = answer =>
        {
            // skips matches that have begun, because they show players as they were at the start. Also skips all
            // responses after the manager has changed something
            if (answer is not MatchViewPage { Match.Status: not MatchStatus.Future } && session.Changes.Count == 0)
                Read(answer, answer.GetType().Name, []);
        };
        while (!session.IsOver)
            session.RunAndUndo(() =>
            {
                seat.Go(session.Pages[session.Dice.Next(session.Pages.Count)]);
                for (int i = 0; i < ActionsPerPage && session.Changes.Count == 0; i++)
                    seat.Input.Perform(seat.Input.Choose(session.Dice));
                session.Findings.Count("pages");
            });
        session.Findings.Count("figures", said.Count);

        void Read(object part, string where, HashSet<object> known)
        {
            if (part is IEnumerable all)
                foreach (object one in all.OfType<object>().Where(one => one is not (string or ValueType)))
                    Read(one, where, known);
            else if (part.GetType().Assembly == typeof(Player).Assembly && known.Add(part))
                foreach (var field in part.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
                    if (field.GetValue(part) is string or ValueType)
                        Compare(part, field, where);
                    else if (field.GetValue(part) is { } inner)
                        Read(inner, where, known);
        }

        void Compare(object part, FieldInfo field, string where)
        {
            var type = part.GetType();
            object value = field.GetValue(part)!;
            if (!comparedTypes.Contains(type) || type.GetField("Id")!.GetValue(part) is not (int id and > 0))
                return;
            // skips empty fields, because a response omits what its page doesn't need. Also skips the strength of a
            // side, because it depends on who plays
            if (
                value.Equals(field.GetValue(Activator.CreateInstance(type)))
                || value is float && part is Team or Match { Status: MatchStatus.Ended }
            )
                return;
            var (before, page) = said.TryAdd((type, id, field.Name), (value, where))
                ? (value, where)
                : said[(type, id, field.Name)];
            if (value.Equals(before))
                return;
            session.Findings.Report(
                "APART",
                $"{type.Name}.{field.Name} in {page} and {where}",
                $"{id}: {before} and {value}, {seat.Steps}"
            );
        }
    }
}
