/*
 * Stacks a strip of winners above a ranking with two boards. Two independent Show overloads fill
 * these parts, and their data may arrive in either order. Each overload sets the visibility of its
 * own part, then decides on the empty note by looking at the other part as well. The leaderboard
 * data is kept in a field, so that switching boards redraws the ranking without another request.
 */
namespace Vantrel.Game;

/// <summary>Shows the latest winners of tournaments, and the two leaderboards of the special tournaments.</summary>
public sealed class TournamentChampions : Column
{
    readonly WinnersStrip winnersStrip = new() { ToEdges = true };
    readonly Label title = new("", TextStyles.Heading);

    /// <summary>Shows the prize for first place in each leaderboard.</summary>
    readonly Node prize = new() { Grow = 1 };
    readonly CountdownTimer timer = new(TextStyles.SmallFigure.FixedDigits);
    readonly RankingPanel ranking = new();
    readonly EmptyList none = new("No manager has won a tournament yet. Be the first!", sign: Icon.Trophy, large: true)
    {
        Padding = new Inset(Space.Large, 100, Space.Large, 0),
    };
    readonly Column boards;
    /// <summary>
    /// Starts as an empty object, so that ShowBoard has something to read if the board is switched
    /// before the first load.
    /// </summary>
    SpecialTournamentLeaderboardsData data = new();
    int ownTeamId;

    public TournamentChampions()
    {
        Gap = Space.Medium;
        Boards.Changed += _ => ShowBoard();
        boards = new()
        {
            Grow = 1,
            Gap = Space.Medium,
            Active = false,
            Children =
            [
                new Row
                {
                    Gap = Space.Small,
                    Padding = new Inset(4, 0),
                    Children = [title, prize, new Label("Resets in", TextStyles.Note), timer, InfoButton],
                },
                new Row { Gap = Space.Small, Children = [Boards, ShareBoardButton] },
                ranking,
            ],
        };
        var winnersHeading = new Row
        {
            Gap = Space.Small,
            Children = [new Heading("Winners") { Grow = 1 }, ChallengerCupLink, ShareWinnersButton],
        };
        Children = [winnersHeading, winnersStrip, boards, none];
    }

    /// <summary>Leads to all winners of the Challenger Cup.</summary>
    public Link ChallengerCupLink { get; } = new("Challenger Cup champions");

    public SegmentedControl Boards { get; } = new("Most runs", "Most hundreds") { Name = nameof(Boards), Grow = 1 };
    public IconButton InfoButton { get; } =
        new(Icon.InformationVariant, 44) { Name = nameof(InfoButton), TouchMargin = Space.Small };

    public IconButton ShareWinnersButton { get; } = CreateShareButton(nameof(ShareWinnersButton));
    public IconButton ShareBoardButton { get; } = CreateShareButton(nameof(ShareBoardButton));

    static IconButton CreateShareButton(string name) => new(Icon.Camera, 44) { Name = name, TouchMargin = Space.Small };

    public void Show(List<TournamentWinner> winners)
    {
        ShareWinnersButton.Active = winners.Count > 0;
        winnersStrip.Active = winners.Count > 0;
        // The boards start hidden, so an empty list of winners that arrives first shows the note
        // until the boards arrive with entries.
        none.Active = winners.Count == 0 && !boards.Active;
        winnersStrip.Show(winners, showsTitles: true);
    }

    public void Show(SpecialTournamentLeaderboardsData data, int ownTeamId)
    {
        this.data = data;
        this.ownTeamId = ownTeamId;
        title.Text = data.LeaderboardTitle;
        boards.Active = data.Leaderboard1.Count > 0 || data.Leaderboard2.Count > 0;
        none.Active = !boards.Active && !winnersStrip.Active;
        // Show runs again after each refresh of the page, so the old label has to go before a new
        // one is added. A prize that yields null leaves the space empty.
        prize.DestroyChildren();
        if (PlacePrize.Of(data.Prize) is { } firstPrize)
            prize.Add(firstPrize.CreateLabel(TextStyles.SmallFigure));
        timer.Show(data.SecondsUntilReset);
        ShowBoard();
    }

    void ShowBoard()
    {
        var (board, unit) =
            Boards.SelectedIndex == 0
                ? (data.Leaderboard1, data.Leaderboard1ColumnHeading)
                : (data.Leaderboard2, data.Leaderboard2ColumnHeading);
        // Entries with a negative position are left out; position 0 stays in and sorts first.
        var leaders = board.Where(leader => leader.Position >= 0).OrderBy(leader => leader.Position).ToList();
        int ownIndex = leaders.FindIndex(leader => leader.Team.Id == ownTeamId);
        // FindIndex gives -1 if the manager's team isn't listed, which becomes rank 0. Index 2
        // becomes rank 3. The rank counts places in the filtered list and isn't read from
        // Position.
        ranking.Show(leaders.ConvertAll(CreateEntry), unit.ToLowerInvariant(), ownRank: ownIndex + 1);
    }

    RankingEntry CreateEntry(SpecialTournamentLeader leader)
    {
        var team = leader.Team;
        return new(team.Name, team.User.UserName, team.User.ProfilePictureUrl, leader.Value, () =>
            this.Go(new ToTeam(team.Id, "tournament"))
        );
    }
}
