#include "engine/sound/FourierTransform.h"

#include <fmt/format.h>

#include <bit>
#include <cmath>
#include <numbers>
#include <stdexcept>

namespace {

using Complex = std::complex<float>;

// The library's product looks for infinities first, which takes longer than the product.
Complex Product(Complex a, Complex b) {
    return {a.real() * b.real() - a.imag() * b.imag(), a.real() * b.imag() + a.imag() * b.real()};
}

} // namespace

FourierTransform::FourierTransform(size_t size) : size(size) {
    if (size < 4 || !std::has_single_bit(size))
        throw std::invalid_argument(fmt::format("a transform of {} values: only powers of two from 4 on", size));
    const size_t half = size / 2;
    for (size_t i = 0; i < half; ++i)
        turns.push_back(Complex(std::polar(1.0, std::numbers::pi * double(i) / double(half))));
    places.resize(half);
    for (size_t i = 1; i < half; ++i) places[i] = unsigned(places[i / 2] / 2 + (i % 2) * half / 2);
}

void FourierTransform::ComplexFFT(std::span<Complex> data) const {
    const size_t count = data.size();
    for (size_t i = 0; i < count; ++i)
        if (i < places[i]) std::swap(data[i], data[places[i]]);
    for (size_t half = 1; half < count; half *= 2) {
        const size_t stride = count / half;
        for (size_t start = 0; start < count; start += 2 * half) {
            for (size_t i = 0; i < half; ++i) {
                const Complex turned = Product(data[start + half + i], turns[i * stride]);
                data[start + half + i] = data[start + i] - turned;
                data[start + i] += turned;
            }
        }
    }
}

std::span<Complex> FourierTransform::Bins(std::span<float> data) const {
    if (data.size() != size)
        throw std::invalid_argument(fmt::format("{} values for a transform of {}", data.size(), size));
    return {reinterpret_cast<Complex*>(data.data()), size / 2};
}

void FourierTransform::RealFFT(std::span<float> data) const {
    const auto bins = Bins(data);
    const size_t count = bins.size();
    ComplexFFT(bins);

    // Even and odd samples went through as real and imaginary parts: take them apart, then put them together.
    const float scale = 1 / std::sqrt(float(size));
    bins[0] = Complex(bins[0].real() + bins[0].imag(), bins[0].real() - bins[0].imag()) * scale;
    for (size_t i = 1; i <= count / 2; ++i) {
        const Complex a = bins[i], b = std::conj(bins[count - i]);
        const Complex even = (a + b) * 0.5f, odd = Product((a - b) * 0.5f, Complex(0, -1));
        const Complex turned = Product(odd, turns[i]);
        bins[i] = (even + turned) * scale;
        bins[count - i] = std::conj(even - turned) * scale;
    }
}

void FourierTransform::InverseFFT(std::span<float> data) const {
    const auto bins = Bins(data);
    const size_t count = bins.size();
    // Back to even and odd samples in one, turned over: so the same transform leads the other way.
    const float scale = 1 / std::sqrt(float(size));
    bins[0] = Complex(bins[0].real() + bins[0].imag(), bins[0].imag() - bins[0].real()) * scale;
    for (size_t i = 1; i <= count / 2; ++i) {
        const Complex a = bins[i], b = std::conj(bins[count - i]);
        const Complex even = a + b, odd = Product(Product(a - b, std::conj(turns[i])), Complex(0, 1));
        bins[i] = std::conj(even + odd) * scale;
        bins[count - i] = (even - odd) * scale;
    }
    ComplexFFT(bins);
    for (auto& pair : bins) pair = std::conj(pair);
}
