#pragma once

// While it lives, closing a screen does not bring back what that screen hid.
class WithoutPopping {
public:
    explicit WithoutPopping(bool& isPopEnabled) : _isPopEnabled(isPopEnabled), _before(isPopEnabled) { isPopEnabled = false; }
    ~WithoutPopping() { _isPopEnabled = _before; }
    WithoutPopping(const WithoutPopping&) = delete;

private:
    bool& _isPopEnabled;
    bool _before;
};
