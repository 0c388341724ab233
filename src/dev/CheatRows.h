#pragma once
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include "engine/ui/Toggle.h"
#include "ui/UIItemBase.h"
#include "world/BallLook.h"

#include <functional>

struct SongData;
struct WeaponData;

/// A button of the workshop.
class CheatTile final : public UIItemBase {
public:
    Ref<Text> label;
    FIELDS(label)
};

/// A command, and what it does.
class CheatWord final : public UIItemBase {
public:
    Ref<Text> word, info;
    FIELDS(word, info)
};

/// A number of the game that can be written.
class CheatValue final : public UIItemBase {
public:
    Ref<Text> label;
    Ref<TextField> field;
    Ref<Button> btnSet;
    FIELDS(label, field, btnSet)

    /// One that may be missing now is asked for each time.
    struct Number {
        std::string_view name;
        std::function<double()> read;
        std::function<void(double)> write;

        template <class Value>
        Number(std::string_view itsName, Value& value)
            : name(itsName),
              read([&value] { return double(*value); }),
              write([&value](double number) { value = std::decay_t<decltype(*value)>(number); }) {}
        Number(std::string_view itsName, std::function<double()> reads, std::function<void(double)> writes)
            : name(itsName), read(std::move(reads)), write(std::move(writes)) {}
    };
    void Show(Number number);

private:
    void Set();

    std::optional<Number> shown;
};

/// Something that is on or off.
class CheatSwitch final : public UIItemBase {
public:
    Ref<Text> label;
    Ref<Toggle> toggle;
    FIELDS(label, toggle)
};

/// A song: opens it, and gives it stars and crowns.
class songInfo final : public UIItemBase {
public:
    Ref<Image> cover;
    Ref<Text> nameText, starText, crownText;
    Ref<Button> btnUnlock, btnStar, btnCrown;
    FIELDS(cover, nameText, starText, crownText, btnUnlock, btnStar, btnCrown)

    void Show(SongData& song);
    void Unlock();
    void AddStar();
    void AddCrown();

private:
    void Refresh();

    SongData* song = nullptr;
};

/// A ball that can be tried.
class equipInfo final : public UIItemBase {
public:
    Ref<BallModel> ball;
    Ref<Text> nameText, progressText;
    Ref<Button> btnTime, btnRecord;
    FIELDS(ball, nameText, progressText, btnTime, btnRecord)

    void Show(WeaponData& weapon);

private:
    void Refresh();
    void EndSoon();
    void AddTry();

    WeaponData* weapon = nullptr;
};
