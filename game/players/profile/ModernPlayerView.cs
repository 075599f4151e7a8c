/*
 * Lays out a player's page: a header, four tabs and a footer whose buttons depend on whose player
 * he is. Show passes the player to the header, the skills and the contract, and then chooses the
 * buttons. It can run again while the page is open, so each call sets the changeable parts both
 * ways. The controller attaches the buttons' actions, and code that works with any layout reaches
 * the shared parts through IProfileView.
 */
namespace Vantrel.Game;

/// <summary>The page of a player, with tabs for his skills, career, traits and contract.</summary>
public sealed class ModernPlayerView : LoadedView, IProfileView
{
    /// <summary>
    /// These indexes must match the order of the tabs in Sections and of the contents passed to
    /// CreateContents.
    /// </summary>
    const int SkillsTab = 0;
    const int CareerTab = 1;
    const int TraitsTab = 2;

    public readonly PlayerHeader Header = new();
    public readonly Tabs Sections = new(
        ("Skills", Icon.ChartDonut),
        ("Career", Icon.History),
        ("Traits", Icon.LightningBolt),
        ("Contract", Icon.FileSign)
    );
    public readonly SkillRadar Skills = new();
    public readonly ContractPanel Contract = new();
    public readonly Button SellButton = new("Sell", ButtonKind.Secondary)
    {
        Icon = Icon.Gavel,
        Width = 210,
        Height = Space.MainButton,
    };
    public readonly Button ImproveButton = new("Improve")
    {
        Icon = Icon.ChevronDoubleUp,
        Grow = 1,
        Height = Space.MainButton,
    };

    // buttons for players of other clubs
    public readonly Button BookmarkButton = new("Bookmark", ButtonKind.Secondary)
    {
        Icon = Icon.BookmarkOutline,
        Width = 270,
        Height = Space.MainButton,
    };
    public readonly Button AuctionButton = new("To the auction")
    {
        Icon = Icon.Gavel,
        Grow = 1,
        Height = Space.MainButton,
    };
    public readonly Button CompareButton = new("Compare")
    {
        Icon = Icon.ScaleBalance,
        Grow = 1,
        Height = Space.MainButton,
    };

    /// <summary>
    /// Takes the place of the skill radar. Its Active flag also serves ShowSkills as a memory of
    /// whether the last player shown had secret skills.
    /// </summary>
    readonly EmptyList secretNote = new(
        "His club keeps his skills to itself, but everybody can see what he's done on the field."
    )
    {
        Anchor = new(.5f, .5f),
        Active = false,
    };

    public ModernPlayerView()
    {
        Currencies = [Currency.Glintcoins];
        HasFooter = true;
        // The header's traits lead to the tab on this page.
        Header.Traits.OpenAcademy = OpenTraits;
    }

    public RenameOffer RenameOffer { get; } = new() { Active = false };
    public CareerPath Career { get; } = new();
    public TraitsPanel Traits { get; } = new();
    public int Section
    {
        get => Sections.SelectedIndex;
        set => Sections.Select(value);
    }
    public bool ShowsTraits => Section == TraitsTab;

    public void OpenTraits() => Sections.Select(TraitsTab);

    /// <summary>
    /// Implemented explicitly because these parts belong to the header, or have another name here.
    /// </summary>
    Node IProfileView.Stars => Header.Stars;
    Node IProfileView.Condition => Header.Condition;
    Node IProfileView.Improve => ImproveButton;

    protected override Node BuildContents()
    {
        var skills = new Column
        {
            Gap = Space.Small,
            Children =
            [
                RenameOffer,
                new Panel
                {
                    Grow = 1,
                    Padding = new Inset(Space.Small, Space.Medium),
                    Children = [new Node { Grow = 1, Children = [Skills, secretNote] }],
                },
            ],
        };
        // The order of the arguments decides which contents belong to which tab.
        var switcher = Sections.CreateContents(skills, Career, Traits, Contract);
        return new Column
        {
            Children =
            [
                Page.Body(Header, Sections, switcher),
                Page.Footer(SellButton, ImproveButton, BookmarkButton, AuctionButton, CompareButton),
            ],
        };
    }

    public void Show(Player player, bool isOwn)
    {
        Header.Show(player);
        ShowSkills(player);
        Contract.Show(player, isOwn);
        ShowButtons(isOwn, player.IsOnSale());
    }

    void ShowSkills(Player player)
    {
        Skills.Show(player);
        // An empty main bowling skill is taken as the sign that all the skills are withheld.
        bool isSecret = player.PlayerSkills.BowlingMain == "";
        // Must be worked out before secretNote changes below. The first secret player moves the
        // manager from Skills to Career. If the page is then refreshed, the note is already
        // active, so a manager who has gone back to Skills isn't moved again.
        bool hasBecomeSecret = isSecret && !secretNote.Active;
        // if the skills are secret, the career tells more about the player
        if (hasBecomeSecret && Section == SkillsTab)
            Sections.SelectedIndex = CareerTab;
        Skills.Active = !isSecret;
        secretNote.Active = isSecret;
    }

    void ShowButtons(bool isOwn, bool isOnSale)
    {
        // Changes the texts alone. The buttons keep the same handlers whether or not the player is
        // on sale.
        if (isOnSale)
        {
            SellButton.Text = "Auction";
            ImproveButton.Text = "Train";
        }
        else
        {
            SellButton.Text = "Sell";
            ImproveButton.Text = "Improve";
        }
        // Two buttons show in each case: Sell and Improve for the manager's own player, Bookmark
        // and Auction for another club's player on sale, and Bookmark and Compare for one who
        // isn't.
        SellButton.Active = isOwn;
        ImproveButton.Active = isOwn;
        BookmarkButton.Active = !isOwn;
        AuctionButton.Active = !isOwn && isOnSale;
        CompareButton.Active = !isOwn && !isOnSale;
    }
}
