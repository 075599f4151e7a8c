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
        var knownFigures = new Dictionary<(Type Type, int Id, string Field), (object Value, string Response)>();
        var seat = session.StartGame();
        seat.ResponseReceived = response =>
        {
            // skips matches that have begun, because they show players as they were at the start. Also skips all
            // responses after the manager has changed something
            bool hasMatchBegun = response is MatchViewPage { Match.Status: not MatchStatus.Future };
            if (!hasMatchBegun && session.Changes.Count == 0)
                Read(response, response.GetType().Name, []);
        };
        while (!session.IsOver)
            session.RunAndUndo(() =>
            {
                seat.Go(session.Pages[session.Dice.Next(session.Pages.Count)]);
                for (int i = 0; i < ActionsPerPage && session.Changes.Count == 0; i++)
                    seat.Input.Perform(seat.Input.Choose(session.Dice));
                session.Findings.Count("pages");
            });
        session.Findings.Count("figures", knownFigures.Count);

        // reads a record or a list, and everything in it
        void Read(object part, string response, HashSet<object> readParts)
        {
            if (part is IEnumerable list)
            {
                foreach (object item in list.OfType<object>().Where(item => !IsFigure(item)))
                    Read(item, response, readParts);
                return;
            }
            bool isRecord = part.GetType().Assembly == typeof(Player).Assembly;
            if (!isRecord || !readParts.Add(part))
                return;
            foreach (var field in part.GetType().GetFields(BindingFlags.Instance | BindingFlags.Public))
            {
                object? value = field.GetValue(part);
                if (IsFigure(value))
                    Compare(part, field, response);
                else if (value != null)
                    Read(value, response, readParts);
            }
        }

        static bool IsFigure(object? value) => value is string or ValueType;

        void Compare(object part, FieldInfo field, string response)
        {
            var type = part.GetType();
            if (!comparedTypes.Contains(type))
                return;
            int id = (int)type.GetField("Id")!.GetValue(part)!;
            object value = field.GetValue(part)!;
            // skips empty fields, because a response omits what its page doesn't need. Also skips the strength of a
            // side, because it depends on who plays
            bool isEmpty = value.Equals(field.GetValue(Activator.CreateInstance(type)));
            bool isStrength = value is float && part is (Team or Match { Status: MatchStatus.Ended });
            if (id <= 0 || isEmpty || isStrength)
                return;
            var key = (type, id, field.Name);
            if (knownFigures.TryAdd(key, (value, response)))
                return;
            var (knownValue, knownResponse) = knownFigures[key];
            if (!value.Equals(knownValue))
                session.Findings.Report(
                    "APART",
                    $"{type.Name}.{field.Name} in {knownResponse} and {response}",
                    $"{id}: {knownValue} and {value}, {seat.Steps}"
                );
        }
    }
}
