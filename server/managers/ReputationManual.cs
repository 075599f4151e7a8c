namespace Vantrel.Server;

sealed class ReputationManual() : ManualSection(10, "Manager reputation", "manager_reputation", place: 185,
    ("What are the golden stars?",
     "Your reputation. You earn it with wins, and with enough of it you reach the next manager level."),
    ("What do higher levels bring?",
     "They open places of the game one after the other. The menu tells which level opens what."));
