namespace Vantrel.Game;

/// <summary>
/// Lets the manager place the fielders on rings on the grass. A fielder who is dragged onto another one swaps places
/// with him. The arrow keys move the selected fielder from ring to ring.
/// </summary>
sealed class FieldEditor : Node
{
    const float TouchRadius = 62;
    const float MoveSeconds = .18f;
    const float Ring = 21;

    /// <summary>The distance at which a ring becomes the target of a dragged fielder.</summary>
    const float SnapDistance = 44;

    readonly Ground ground;
    readonly bool powerplay;
    readonly int? favouriteSector;
    readonly Dictionary<GroundPerson, FieldPosition> positions = [];
    readonly Dictionary<GroundPerson, Player> players = [];
    GroundPerson? dragged;
    SKPoint grabOffset;

    /// <summary>
    /// The last ring that the dragged fielder has reached. He will stand there, wherever the manager lets go. Null if
    /// he hasn't reached one.
    /// </summary>
    FieldPosition? target;

    /// <param name="fielders">The fielders, each with the initial position.</param>
    /// <param name="favouriteSector">The <see cref="Sector"/> into which the batsman likes to hit.</param>
    public FieldEditor(
        Ground ground,
        IReadOnlyList<(Player Player, FieldPosition Position)> fielders,
        bool powerplay,
        int? favouriteSector = null
    )
    {
        this.ground = ground;
        this.powerplay = powerplay;
        this.favouriteSector = favouriteSector;
        BlocksPointer = true;
        var free = ground.Persons.Where(person => person.Role == GroundRole.Fielder).ToList();
        foreach (var (player, position) in fielders)
        {
            var person = free.MinBy(one => SKPoint.Distance(one.Home, position.Spot))!;
            free.Remove(person);
            PlaceFielder(person, position);
            AssignPlayer(person, player);
        }
        Selected = positions.Keys.First();
        ground.Add(this, at: 1);
    }

    /// <summary>The selected fielder, whose name and position are shown.</summary>
    public GroundPerson Selected { get; private set; }

    public Player? Player => players.GetValueOrDefault(Selected);
    public FieldPosition Position => target ?? positions[Selected];
    public int OutsideCount => positions.Values.Count(position => !position.IsInside);
    public IReadOnlyList<FieldPosition> Positions => [.. positions.Values];

    /// <summary>The ID of each player's position, by the player's ID.</summary>
    public Dictionary<int, int> Field =>
        players.ToDictionary(player => player.Value.Id, player => positions[player.Key].Id);

    /// <summary>
    /// Raised when another fielder is selected, or when the selected one moves or is dragged to another position.
    /// </summary>
    public event Action? Changed;

    /// <summary>Called with the reason when a fielder can't be moved to a position.</summary>
    public Action<string>? MoveRefused { get; set; }

    /// <summary>Puts another player in the position of a fielder who is about to bowl.</summary>
    public void Replace(Player bowler, Player fielder)
    {
        if (players.FirstOrDefault(player => player.Value == bowler).Key is not { } person)
            return;
        AssignPlayer(person, fielder);
        RaiseChanged();
    }

    void AssignPlayer(GroundPerson person, Player player)
    {
        players[person] = player;
        person.Label = player.UniqueLastName;
        person.Appearance = person.Appearance with { Person = Person.Of(player.Id, player.Age) };
    }

    void PlaceFielder(GroundPerson person, FieldPosition position)
    {
        positions[person] = position;
        person.Home = position.Spot;
        person.Stride = null;
        if (ground.Screen == null || person.Spot == position.Spot)
            person.Spot = position.Spot;
        else
        {
            var from = person.Spot;
            person
                .Animate("Spot", 0, 1, MoveSeconds, part => person.Spot = Geometry.Lerp(from, position.Spot, part))
                .Then(() => person.FaceTowards(FieldersOnGround.Wicket));
        }
    }

    GroundPerson? FielderAt(FieldPosition position) => positions.FirstOrDefault(place => place.Value == position).Key;

    GroundPerson? FielderUnder(SKPoint at) =>
        positions
            .Keys.Where(person => SKPoint.Distance(ground.ToPoint(person.Spot) - new SKPoint(0, 22), at) < TouchRadius)
            .MinBy(person => SKPoint.Distance(ground.ToPoint(person.Spot) - new SKPoint(0, 22), at));

    void Select(GroundPerson? person)
    {
        if (person == null)
            return;
        Selected = person;
        RaiseChanged();
    }

    void RaiseChanged()
    {
        Invalidate();
        Changed?.Invoke();
    }

    /// <summary>Moves a fielder to a position. If another fielder stands there, the two swap places.</summary>
    void MoveFielder(GroundPerson person, FieldPosition to)
    {
        var from = positions[person];
        if (FielderAt(to) is { } other && other != person)
            PlaceFielder(other, from);
        else if (powerplay && from.IsInside && !to.IsInside && OutsideCount >= Match.MaxOutsideInPowerplay)
        {
            MoveRefused?.Invoke(
                $"You can't have more than {Match.MaxOutsideInPowerplay} fielders outside the circle during a powerplay"
            );
            to = from;
        }
        PlaceFielder(person, to);
        RaiseChanged();
    }

    protected override bool OnTap(SKPoint at)
    {
        Select(FielderUnder(at));
        return true;
    }

    protected override bool CanDrag(SKPoint moved) => true;

    protected override void OnDragStart(SKPoint at)
    {
        Select(dragged = FielderUnder(at));
        if (dragged == null)
            return;
        grabOffset = ground.ToPoint(dragged.Spot) - at;
        dragged.ScaleTo(1.25f, MoveSeconds);
    }

    protected override void OnDrag(SKPoint at, SKPoint by)
    {
        if (dragged == null)
            return;
        dragged.Spot = ground.ToSpot(at + grabOffset);
        var near = FieldPosition.Nearest(dragged.Spot);
        if (near == target || SKPoint.Distance(ground.ToPoint(near.Spot), at + grabOffset) > SnapDistance)
            return;
        target = near;
        RaiseChanged();
    }

    protected override void OnDragEnd(SKPoint at, SKPoint speed) => EndDrag();

    /// <summary>
    /// Ends a drag, and moves the fielder to the last ring that he has reached. Also called by the page, because the
    /// over may start during a drag.
    /// </summary>
    public void EndDrag()
    {
        if (dragged is not { } person)
            return;
        var to = target ?? positions[person];
        dragged = null;
        target = null;
        person.ScaleTo(1, MoveSeconds);
        MoveFielder(person, to);
    }

    /// <summary>Restores the size of a fielder who is still being dragged when the over starts.</summary>
    protected override void OnDestroy() => dragged?.ScaleTo(1, MoveSeconds);

    /// <summary>Moves the selected fielder to the nearest ring in a direction.</summary>
    public void MoveSelected(SKPoint direction)
    {
        var from = positions[Selected].Spot;
        var to = FieldPosition
            .All.Where(position => Along(position) > .05f)
            .MinBy(position =>
                SKPoint.Distance(position.Spot, from) / (.3f + Along(position) / SKPoint.Distance(position.Spot, from))
            );
        if (to != null)
            MoveFielder(Selected, to);

        float Along(FieldPosition position) =>
            (position.Spot.X - from.X) * direction.X + (position.Spot.Y - from.Y) * direction.Y;
    }

    public void SelectNext()
    {
        List<GroundPerson> persons = [.. positions.Keys];
        Select(persons[(persons.IndexOf(Selected) + 1) % persons.Count]);
    }

    protected override void Draw(SKCanvas canvas)
    {
        if (favouriteSector is { } sector)
        {
            using var outline = Sector.OutlineOf(ground, sector);
            canvas.Shape(outline, Palette.Gold.Opacity(.25f));
            canvas.Shape(outline, Palette.Gold.Opacity(.8f), 3);
        }
        foreach (var position in FieldPosition.All)
        {
            var at = ground.ToPoint(position.Spot);
            var fielder = FielderAt(position);
            bool isTarget = position == target;
            bool isSelected = fielder != null && fielder == Selected && target == null;
            if (isTarget || isSelected)
                canvas.Oval(
                    at.X,
                    at.Y,
                    Ring * 2.1f,
                    Ring * 1.5f,
                    Fill.Radial(Palette.Lime.Opacity(.8f), Palette.Lime.Opacity(.2f), Palette.Lime.Opacity(0))
                );
            canvas.Oval(
                at.X,
                at.Y,
                Ring,
                Ring * .68f,
                isTarget || isSelected ? Palette.Lime.Opacity(.5f)
                    : fielder == null ? Palette.Night.Opacity(.16f)
                    : SKColors.White.Opacity(.12f)
            );
            using var ring = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = isTarget || isSelected ? 4 : 2.5f,
                Color =
                    isTarget || isSelected ? Palette.LimeLight : SKColors.White.Opacity(fielder == null ? .6f : .3f),
            };
            canvas.DrawOval(at.X, at.Y, Ring, Ring * .68f, ring);
        }
        if (dragged == null || target == null)
            return;
        SKPoint from = ground.ToPoint(positions[dragged].Spot);
        SKPoint to = ground.ToPoint(target.Spot);
        using var dashes = SKPathEffect.CreateDash([10, 10], 0);
        using var linePaint = new SKPaint
        {
            IsAntialias = true,
            IsStroke = true,
            StrokeWidth = 4,
            Color = Palette.LimeLight,
            PathEffect = dashes,
        };
        canvas.DrawLine(from, to, linePaint);
    }
}
