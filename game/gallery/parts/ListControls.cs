/*
 * Create builds a column of headings and sample controls, and the helpers below it return controls
 * already filled from static sample data. The player row and the table are filled once and then
 * left alone. The loaded panel and the paged list stay live, because their local functions capture
 * the controls and run again on a segment change or a press of the button for more.
 */
namespace Vantrel.Game;

/// <summary>
/// The lists on <see cref="ControlsScreen"/>: links, rows, tables, and panels that load their contents from a server.
/// </summary>
static class ListControls
{
    /// <summary>
    /// Sets both the number of table rows and the size of a batch in the paged list, so a change
    /// affects both.
    /// </summary>
    const int PageSize = 4;

    public static Column Create() =>
        new()
        {
            Gap = Space.Medium,
            Children =
            [
                new Heading("A club and a player", "Press them to go there"),
                new Row
                {
                    Children =
                    [
                        new ClubLink(1, Sample.Hawks.Name, "logo_0"),
                        new Spacer(),
                        new ManagerFace("manager_3", 44),
                    ],
                },
                CreatePlayer(),
                new Heading("A table", "Its columns are declared once"),
                CreateTable(),
                new Heading("From the server"),
                CreateLoadedPart(),
                new Heading("Piece by piece"),
                CreatePagedList(),
            ],
        };

    static PlayerRow CreatePlayer()
    {
        var row = new PlayerRow();
        row.Show(SampleSquad.Players[1], even: true);
        return row;
    }

    static ListTable<SamplePlayer> CreateTable()
    {
        // The first column ignores the player and prints the index plus one, so index 0 reads 1.
        // Only age, wickets and runs are given a SortKey.
        var table = new ListTable<SamplePlayer>(
            new("#", (_, i) => $"{i + 1}", 34),
            new("Player", player => player.Name) { Note = player => player.Club.Name },
            new("Age", player => $"{player.Age}", 66) { SortKey = player => player.Age },
            new("Wkts", player => $"{player.Wickets}", 76) { SortKey = player => player.Wickets },
            new("Runs", player => $"{player.Runs}", 84) { IsMain = true, SortKey = player => player.Runs }
        )
        {
            IsOwn = player => player.Club == Sample.Hawks,
        };
        // DistinctBy keeps the first player it meets from each club, so the table gets at most
        // four rows, all from different clubs.
        table.Show(Sample.Players.DistinctBy(player => player.Club).Take(PageSize));
        return table;
    }

    /// <summary>A <see cref="LoadedPart"/>, with buttons that switch between all of its states.</summary>
    static Column CreateLoadedPart()
    {
        // ShowState receives the index of a label, so their order matters: 0 is Loaded, 1 Loading,
        // 2 Empty, and any other index is treated as Failed.
        var states = new SegmentedControl("Loaded", "Loading", "Empty", "Failed");
        var skills = new SkillRadar { Grow = 1 };
        var part = new LoadedPart(new Panel { Child = skills });
        skills.Show(SampleSquad.Players[0]);
        states.Changed += ShowState;
        return new() { Gap = Space.Medium, Children = [states, new Node { Height = 440, Child = part }] };

        // Only the last branch hands over a callback, and that goes through the segments instead
        // of calling ShowContents on the part directly.
        void ShowState(int state)
        {
            if (state == 0)
                part.ShowContents();
            else if (state == 1)
                part.ShowLoading();
            else if (state == 2)
                part.ShowMessage("Nobody has trained yet, manager.", icon: Icon.Dumbbell);
            else
                part.ShowMessage("This can't be loaded right now.", () => states.Select(0));
        }
    }

    static Node CreatePagedList()
    {
        var list = new PagedList<PlayerRow, Player>(
            (row, player, i) => row.Show(player, even: i % 2 == 0),
            "Nobody is for sale."
        )
        {
            KeySelector = player => player.Id,
        };
        list.MoreButton.Pressed = () => Add();
        // Adds the first batch; without this call nothing would be added until the button is
        // pressed.
        Add();
        return new Panel
        {
            Height = 560,
            Padding = Space.Small,
            Child = list,
        };

        // Both arguments are worked out before list.Add runs, so Items.Count is still the count
        // before this batch. With ten players, the calls start at 0, 4 and 8; the last one adds
        // two players and passes false, since 8 + 4 is not below 10.
        void Add() =>
            list.Add(
                SampleSquad.Players.Skip(list.Items.Count).Take(PageSize),
                hasMore: list.Items.Count + PageSize < SampleSquad.Players.Length
            );
    }
}
