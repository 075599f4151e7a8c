namespace Vantrel.Game;

/// <summary>
/// The squad in groups: the player who is at the academy, those who can go there, and those who lack experience or
/// skill. Pressing a player's picture shows his card.
/// </summary>
public sealed class AcademySquad : Column
{
    int shownPlayerId;

    public AcademySquad() => Gap = Space.Small;

    /// <summary>Whether to leave out the player at the academy, because the page already shows him elsewhere.</summary>
    public bool HidesStudent { get; init; }

    /// <summary>Called with the player whose row is pressed, to show his traits.</summary>
    public Action<Player>? PlayerPressed { get; set; }

    /// <param name="shownPlayerId">The ID of the player whose traits are shown at the moment.</param>
    public void Show(EliteAcademyPageData data, int shownPlayerId = 0)
    {
        const string AboutExperience =
            "Players gain experience in matches, especially in 20-over ones: in the league, in cups and in challenges. The captain gains even more.";
        const string AboutSkills = "Improve them with training, the personal coach or the time machine.";
        this.shownPlayerId = shownPlayerId;
        DestroyChildren();
        var student = data.TraitTrees.PlayerInEliteAcademy;
        bool hasStudent = student.Id > 0;
        if (hasStudent && !HidesStudent)
            AddGroup("At the academy", "", [student], (row, player) => row.ShowStudent(player));

        var qualifiedPlayers = data.QualifiedSquad.Players;
        var readyPlayers = qualifiedPlayers.FindAll(player => player.CanLearnTrait && player.Id != student.Id);
        AddGroup("Ready to learn", "", readyPlayers, (row, player) => row.ShowReady(player));
        AddGroup("Need more experience", AboutExperience, data.InexperiencedPlayers, (row, player) =>
            row.ShowProgress(player, player.Experience)
        );
        AddGroup("Need better skills", AboutSkills, data.UnskilledPlayers, (row, player) =>
            row.ShowProgress(player, player.GetBestSkillLevel())
        );
    }

    /// <summary>Adds a heading and a row for each player, or nothing if there are no players.</summary>
    void AddGroup(string name, string help, List<Player> players, Action<AcademyPlayerRow, Player> showPlayer)
    {
        if (players.Count == 0)
            return;
        AddHeading(name, help);
        foreach (var player in players)
        {
            var row = new AcademyPlayerRow
            {
                IsHighlighted = player.Id == shownPlayerId,
                Pressed = () => PlayerPressed?.Invoke(player),
                FacePressed = () => this.Show(new PlayerPopup(player)),
            };
            showPlayer(Add(row), player);
        }
    }

    void AddHeading(string text, string help)
    {
        var heading = Add(new Heading(text));
        if (help == "")
            return;
        var helpButton = new IconButton(Icon.InformationVariant, 44)
        {
            TouchMargin = Space.Small,
            Tip = () => new Hint(help),
        };
        heading.Add(helpButton);
    }
}
