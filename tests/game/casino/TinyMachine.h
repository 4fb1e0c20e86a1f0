#pragma once

namespace Com::Velquor::Corvane {

// Three reels of two rows. Their strips are A B W S, B A S W and W W A.
inline constexpr const char* TinyMachineRows = R"({
    "SlotsConfig": [{"Id": "Tiny", "GameEnum": "CaravanTroveSlots", "SlotGameMode": "Standard", "MinBet": 1000, "Reels": "tiny&tiny&tiny",
                     "Rows": "2&2&2", "ReelSets": "tinySet", "WildSymbols": "tinyW", "ScatterSymbols": "tinyS", "PayTableId": "tinyPays",
                     "Multipliers": "1&2&5&10", "HighRollerMultipliers": "50&100", "AudioConfigId": "tinyAudio"}],
    "SlotReel": [{"Id": "tiny", "Symbols": "tinyA&tinyB&tinyW&tinyS"}],
    "SlotsSymbol": [{"Id": "tinyA"}, {"Id": "tinyB"}, {"Id": "tinyW"}, {"Id": "tinyS"}],
    "SlotReelSets": [{"Id": "tinySet"}],
    "SlotReelsPositions": [{"Id": "tiny0", "SetId": "tinySet", "Reels": ["tinyA", "tinyB", "tinyW"]},
                           {"Id": "tiny1", "SetId": "tinySet", "Reels": ["tinyB", "tinyA", ""]},
                           {"Id": "tiny2", "SetId": "tinySet", "Reels": ["tinyW", "tinyS", "tinyW"]},
                           {"Id": "tiny3", "SetId": "tinySet", "Reels": ["tinyS", "tinyW", "tinyA"]}],
    "SlotsPayTables": [{"Id": "tinyPays"}],
    "SlotsPayTableEntries": [
        {"Id": "threeA", "ParentTable": "tinyPays", "Order": 3, "MatchSymbol": "tinyA", "MatchCount": 3, "RewardId1": "Coins", "RewardAmount1": 50},
        {"Id": "twoA", "ParentTable": "tinyPays", "Order": 1, "MatchSymbol": "tinyA", "MatchCount": 2, "RewardId1": "Coins", "RewardAmount1": 5,
         "RewardId2": "Gems"},
        {"Id": "anyTwo", "ParentTable": "tinyPays", "Order": 2, "TagsCombination": "any&any", "MatchCount": 2}],
    "SlotsProgressivesData": [{"Id": "tinyGrand", "JackpotType": "Grand"}],
    "SlotsLines": [{"Id": "tinyLine1", "LinesSetTag": "tiny", "LineNumber": 1, "Reels": [1, 1, 1, -1, -1]},
                   {"Id": "tinyLine2", "LinesSetTag": "tiny", "LineNumber": 2, "Reels": [0, 0, 0]}],
    "SlotLinesSets": [{"Id": "tinyLines", "Tag": "tiny", "StartIndex": 1, "EndIndex": 1}],
    "SlotAudioConfig": [{"Id": "tinyAudio", "WinTunesSetId": "tinyTunes"}],
    "SlotWinTunesSets": [{"Id": "tinyTunes"}],
    "SlotWinTunesEntries": [{"Id": "grand", "SetId": "tinyTunes", "MinCredit": 500, "MaxCredit": -1},
                            {"Id": "small", "SetId": "tinyTunes", "MinCredit": 10, "MaxCredit": 99},
                            {"Id": "middle", "SetId": "tinyTunes", "MinCredit": 100, "MaxCredit": 499}],
    "SlotWinMessagesSets": [
        {"Id": "tinyBig", "SetName": "tiny", "Level": 2, "MinBetMultiplier": 10, "MaxBetMultiplier": -1, "CoinsShowerAsset": "shower"},
        {"Id": "tinyNice", "SetName": "tiny", "Level": 1, "MinBetMultiplier": 5, "MaxBetMultiplier": 10}],
    "SlotWinMessagesEntries": [{"Id": "tinyNice1", "SetId": "tinyNice", "Message": "Nice"}]
})";

}
