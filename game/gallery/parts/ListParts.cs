/*
 * All assembles the page from top to bottom and calls a private method for each control that has
 * to be filled before it is shown. Those methods draw on fixed sample players. The state switch
 * and the paged list keep working after All returns, since their handlers hold on to the controls
 * they were created with.
 */
namespace Vantrel.Game;

/// <summary>The lists of the parts page: links, rows, tables, and parts that load their contents from a server.</summary>
static class ListParts
{
    /// <summary>
    /// Shared by the table, as its row limit, and by the paged list, as its step.
    /// </summary>
    const int Piece = 4;

    public static Column All() => new()
    {
        Gap = Space.Medium,
        Children =
        [
            new Heading("A club and a player", "Pressed, they lead on"),
            new Row { Children = [new ClubLink(1, Sample.Hawks.Name, "logo_0"), new Spacer(), new ManagerFace("manager_3", 44)] },
            Player(),
            new Heading("A table", "Its columns are declared once"),
            Table(),
            new Heading("From the server"),
            Loaded(),
            new Heading("Piece by piece"),
            Paged(),
        ],
    };

    static PlayerRow Player()
    {
        var row = new PlayerRow();
        // Index 1 needs at least two sample players, or building the page throws.
        row.Show(SampleSquad.Players[1], even: true);
        return row;
    }

    static ListTable<SamplePlayer> Table()
    {
        var table = new ListTable<SamplePlayer>(
            new("#", (_, i) => $"{i + 1}", 34),
            new("Player", player => player.Name) { Note = player => player.Club.Name },
            new("Age", player => $"{player.Age}", 66) { By = player => player.Age },
            new("Wkts", player => $"{player.Wickets}", 76) { By = player => player.Wickets },
            new("Runs", player => $"{player.Runs}", 84) { Main = true, By = player => player.Runs }) { Own = player => player.Club == Sample.Hawks };
        // Takes one player per club, the first in sample order, and stops after four clubs.
        table.Show(Sample.Players.DistinctBy(player => player.Club).Take(Piece));
        return table;
    }

    /// <summary>A part that loads its contents, with a switch between all of its states.</summary>
    static Column Loaded()
    {
        // The position of a label is the number that Show compares, so reordering the labels means
        // reordering its branches too.
        var states = new Segments("There", "Coming", "None", "Out of reach");
        // The web is reached afterwards through part.Children[0], cast to Panel. The Panel must
        // therefore stay the part's first child and contain the SkillWeb, or building the page
        // fails.
        var part = new LoadedPart(new Panel { Child = new SkillWeb { Grow = 1 } });
        ((Panel)part.Children[0]).FindDeep<SkillWeb>()!.Show(SampleSquad.Players[0]);
        states.Changed += Show;
        return new() { Gap = Space.Medium, Children = [states, new Node { Height = 440, Child = part }] };

        void Show(int state)
        {
            if (state == 0) part.ShowContents();
            else if (state == 1) part.ShowWaiting();
            else if (state == 2) part.ShowInstead("Nobody has trained yet, manager.", sign: Icon.Dumbbell);
            else part.ShowInstead("This can't be reached right now.", () => states.Choose(0));
        }
    }

    static Node Paged()
    {
        var list = new PagedList<PlayerRow, Player>((row, player, i) => row.Show(player, even: i % 2 == 0), "Nobody is on sale.") { Key = player => player.Id };
        list.MoreButton.Pressed = () => Add();
        // Runs the same step as the button once, so that the list starts with players.
        Add();
        return new Panel { Height = 560, Padding = Space.Small, Child = list };

        // The count is read before the new players go in, hence the added Piece in the comparison.
        // With eight players, the second call has 4 + 4, which is not below 8, so it passes false.
        void Add() => list.Add(SampleSquad.Players.Skip(list.Items.Count).Take(Piece), hasMore: list.Items.Count + Piece < SampleSquad.Players.Length);
    }
}
